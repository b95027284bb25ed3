"""Shapes things from grids of points, and bakes their paint, light and shadow into one texture.

The game draws models without any light of its own: what the texture shows is all there is.
"""
from dataclasses import dataclass
from types import SimpleNamespace

import numpy as np

from modelfile import Mesh
from paint import mix

# Texture coordinates of model files are this coarse; every corner of a grid lies on a step.
STEPS = 127


def step_to_texcoord(step):
    return (2 * np.asarray(step) + 1) / 255


@dataclass
class Grid:
    """Rows of points. `paint` gives the colours of places with s across, t down, and x, y, z in space."""
    mesh: str
    points: np.ndarray
    joints: np.ndarray          # one for all, one a row or one a point
    paint: object
    size: tuple                 # across and down on the texture, in steps
    closed: bool = True         # the last column is joined to the first
    glows: bool = False         # takes no light
    inside: tuple = None        # a place behind the surface; its middle when not given

    def __post_init__(self):
        self.points = np.asarray(self.points, float)
        rows, columns = self.points.shape[:2]
        joints = np.asarray(self.joints)
        self.joints = np.broadcast_to(joints[:, None] if joints.ndim == 1 else joints, (rows, columns))
        self.columns = columns + self.closed
        self.faces = self.triangulate(rows, columns)
        self.normals = self.smooth_normals()

    def triangulate(self, rows, columns):
        """Corners as row and column; a column past the last is the first again."""
        faces = []
        for r in range(rows - 1):
            for c in range(self.columns - 1):
                quad = (r, c), (r, c + 1), (r + 1, c + 1), (r + 1, c)
                faces += [(quad[0], quad[1], quad[2]), (quad[0], quad[2], quad[3])]
        faces = np.array(faces)
        faces = faces[np.linalg.norm(self.crosses(faces), axis=1) > 1e-9]
        inside = self.points.reshape(-1, 3).mean(axis=0) if self.inside is None else np.array(self.inside)
        outward = np.sum(self.crosses(faces) * (self.corners(faces).mean(axis=1) - inside))
        return faces[:, ::-1] if outward > 0 else faces

    def corners(self, faces):
        return self.points[faces[..., 0], faces[..., 1] % self.points.shape[1]]

    def crosses(self, faces):
        a, b, c = np.moveaxis(self.corners(faces), 1, 0)
        return np.cross(b - a, c - a)

    def smooth_normals(self):
        normals = np.zeros_like(self.points)
        columns = self.points.shape[1]
        for corner in np.moveaxis(self.faces, 1, 0):
            np.add.at(normals, (corner[:, 0], corner[:, 1] % columns), -self.crosses(self.faces))
        for row, points in enumerate(self.points):
            if np.ptp(points, axis=0).max() < 1e-6:
                normals[row] = normals[row].sum(axis=0)
        return normals / np.maximum(np.linalg.norm(normals, axis=2, keepdims=True), 1e-9)


def ring(columns, centre, across, along):
    """Points around a centre, from behind by way of the right; `along` leads to the front."""
    angle = np.arange(columns)[:, None] * 2 * np.pi / columns
    return np.asarray(centre) + np.sin(angle) * np.asarray(across) - np.cos(angle) * np.asarray(along)


def turned(columns, profile, x=0.0, z=0.0):
    """Level rings, one for each (height, half width, half depth[, shift forward])."""
    rows = [(y, wide, deep, *(rest or [0])) for y, wide, deep, *rest in profile]
    return np.array([ring(columns, (x, y, z + ahead), (wide, 0, 0), (0, 0, deep)) for y, wide, deep, ahead in rows])


def tube(columns, path):
    """Rings across a path of (place, radius)."""
    places = np.array([place for place, _ in path], float)
    ways = np.gradient(places, axis=0)
    rows = []
    for place, way, (_, radius) in zip(places, ways, path):
        way = way / np.linalg.norm(way)
        side = np.cross(way, (0, 0, 1) if abs(way[2]) < 0.8 else (0, 1, 0))
        side /= np.linalg.norm(side)
        rows.append(ring(columns, place, side * radius, np.cross(side, way) * radius))
    return np.array(rows)


def lay_out(grids):
    """Finds each grid its place on the texture: shelves, the highest first. Gives the steps of rows and columns."""
    left = top = height = 0
    for grid in sorted(grids, key=lambda g: -g.size[1]):
        wide, high = grid.size
        if left + wide + 2 > STEPS:
            left, top, height = 0, top + height, 0
        height = max(height, high + 2)
        assert top + height <= STEPS + 1, 'the texture is full'
        grid.column_steps = left + 1 + np.round(np.linspace(0, wide, grid.columns)).astype(int)
        gaps = np.linalg.norm(np.diff(grid.points, axis=0), axis=2).mean(axis=1)
        way = np.concatenate([[0], np.cumsum(np.maximum(gaps, gaps.sum() / 40))])
        steps = np.round(way / way[-1] * high).astype(int)
        for row in range(1, len(steps)):
            steps[row] = max(steps[row], steps[row - 1] + 1)
        grid.row_steps = top + 1 + steps
        left += wide + 2


def open_sky(grids, rays=64, reach=0.45):
    """How much light reaches each point of the grids past all others, 0 to 1."""
    triangles = np.concatenate([grid.corners(grid.faces) for grid in grids if not grid.glows])
    a, edge1, edge2 = triangles[:, 0], triangles[:, 1] - triangles[:, 0], triangles[:, 2] - triangles[:, 0]
    random = np.random.RandomState(3)
    directions = random.normal(size=(rays, 3)) + (0, 0.35, 0)
    directions /= np.linalg.norm(directions, axis=1, keepdims=True)
    for grid in grids:
        normals = grid.normals.reshape(-1, 3)
        starts = grid.points.reshape(-1, 3) + normals * 0.012
        light, weight = np.zeros(len(starts)), np.zeros(len(starts))
        for direction in directions:
            facing = np.maximum(normals @ direction, 0)
            across = np.cross(direction, edge2)
            area = np.sum(edge1 * across, axis=1)
            area = np.where(np.abs(area) < 1e-12, 1e-12, area)
            away = starts[:, None] - a
            u = np.sum(away * across, axis=2) / area
            turned_away = np.cross(away, edge1)
            v = turned_away @ direction / area
            distance = np.sum(turned_away * edge2, axis=2) / area
            hit = (u > 0) & (v > 0) & (u + v < 1) & (distance > 0) & (distance < reach)
            light += facing * ~hit.any(axis=1)
            weight += facing
        grid.light = (light / np.maximum(weight, 1e-6)).reshape(grid.points.shape[:2])


def bake(grids, size, shine):
    """Paints grids on a texture of their own. `shine(place, normal, open)` is the light in which a place stands."""
    lay_out(grids)
    picture = np.ones((size, size, 4))
    for grid in grids:
        xs, ys = (step_to_texcoord(steps) * size for steps in (grid.column_steps, grid.row_steps))
        reach = size / 127.5 * 0.9
        left, right, top, bottom = (int(np.clip(edge, 0, size)) for edge in
                                    (xs[0] - reach, xs[-1] + reach + 1, ys[0] - reach, ys[-1] + reach + 1))
        column = np.interp(np.arange(left, right) + 0.5, xs, np.arange(len(xs)))[None, :]
        row = np.interp(np.arange(top, bottom) + 0.5, ys, np.arange(len(ys)))[:, None]

        def at(values):
            """Between the points of the grid."""
            values = np.concatenate([values, values[:, :1]], axis=1) if grid.closed else values
            r, c = np.minimum(row.astype(int), len(ys) - 2), np.minimum(column.astype(int), len(xs) - 2)
            down, across = row - r, column - c
            if values.ndim == 3:
                down, across = down[..., None], across[..., None]
            above, below = (mix(values[i, c], values[i, c + 1], across) for i in (r, r + 1))
            return mix(above, below, down)

        place = at(grid.points)
        spot = SimpleNamespace(s=column / (len(xs) - 1) + 0 * row, x=place[..., 0], y=place[..., 1], z=place[..., 2],
                               t=(np.interp(row, np.arange(len(ys)), ys) - ys[0]) / (ys[-1] - ys[0]) + 0 * column)
        colours = grid.paint(spot)
        if not grid.glows:
            colours = colours * shine(place, at(grid.normals), at(grid.light)[..., None])
        picture[top:bottom, left:right, :3] = colours
    return np.clip(picture, 0, 1)


def build_meshes(grids):
    """One mesh for each name, of all grids with it; bake them first."""
    names = dict.fromkeys(grid.mesh for grid in grids)
    return [join(name, [grid for grid in grids if grid.mesh == name]) for name in names]


def join(name, grids):
    positions, normals, joints, texcoords, triangles, corners = [], [], [], [], [], []
    first_position = first_texcoord = 0
    for grid in grids:
        rows, columns = grid.points.shape[:2]
        u, v = np.meshgrid(step_to_texcoord(grid.column_steps), step_to_texcoord(grid.row_steps))
        texcoords.append(np.stack([u, v], axis=-1).reshape(-1, 2))
        positions.append(grid.points.reshape(-1, 3))
        normals.append(grid.normals.reshape(-1, 3))
        joints.append(grid.joints.reshape(-1))
        triangles.append(first_position + grid.faces[..., 0] * columns + grid.faces[..., 1] % columns)
        corners.append(first_texcoord + grid.faces[..., 0] * grid.columns + grid.faces[..., 1])
        first_position += rows * columns
        first_texcoord += rows * grid.columns
    return Mesh(name, *map(np.concatenate, (positions, normals, joints, texcoords, triangles, corners)))
