import { LayoutDescription } from '../../../graphics/buffers/LayoutDescription';
import { SlotDescription } from '../../../graphics/buffers/SlotDescription';
import { BufferUsage, VertexFormat, VertexUsage } from '../../../graphics/enums';
import type { IGraphicsDevice } from '../../../graphics/IGraphicsDevice';
import { type IPoint, Vector2D } from '../../../graphics/math/Vector2D';
import { MeshRenderObjectResource } from '../../../graphics/meshes/MeshRenderObjectResource';
import { MeshBufferData } from '../../../package/geometryRecords';
import type { LightRaysParameters } from './LightRaysParameters';

/** x, y, z, u and v. */
const VERTEX_FLOATS = 5;

/** The same shape for each ray of a light. The map reaches from 0 to 1; a ray lights one stretch of its rim. */
abstract class ShadowMesh extends MeshBufferData {
  protected readonly floats = new Float32Array(this.verticesData!.buffer);
  /** Where the stretches begin, all the way round and back to the first. */
  protected readonly rim: readonly IPoint[];

  constructor(
    protected readonly rays: LightRaysParameters,
    shapeIndices: readonly number[],
    shapeVertices: number,
  ) {
    const { Position, TextureCoordinate } = VertexUsage;
    const slot = SlotDescription.packed(
      0,
      [Position, VertexFormat.Vector3D],
      [TextureCoordinate, VertexFormat.Vector2D],
    );
    super(
      new LayoutDescription([slot]),
      rays.totalRaysCount * shapeIndices.length,
      rays.totalRaysCount * shapeVertices,
    );
    const indices = new Uint16Array(this.indicesData!.buffer);
    for (let ray = 0; ray < rays.totalRaysCount; ray++) {
      indices.set(
        shapeIndices.map((index) => ray * shapeVertices + index),
        ray * shapeIndices.length,
      );
    }
    this.rim = rimOf(rays);
  }

  abstract setCastCenter(center: IPoint): void;
}

/** A column of the distance map for each ray, which knows the way from the centre to the middle of its stretch. */
class RayColumnsMesh extends ShadowMesh {
  constructor(rays: LightRaysParameters) {
    super(rays, [0, 1, 2, 2, 1, 3], 4);
  }

  setCastCenter(center: IPoint) {
    const { floats, rim } = this;
    const { totalRaysCount, rayLength } = this.rays;
    for (let vertex = 0, at = 0; vertex < this.verticesCount; vertex++, at += VERTEX_FLOATS) {
      const ray = vertex >> 2;
      floats[at] = (ray + (vertex & 1)) / totalRaysCount;
      floats[at + 1] = (vertex >> 1) & 1;
      floats[at + 2] = rayLength;
      floats[at + 3] = (rim[ray]!.x + rim[ray + 1]!.x) / 2 - center.x;
      floats[at + 4] = (rim[ray]!.y + rim[ray + 1]!.y) / 2 - center.y;
    }
  }
}

/** A triangle from the centre to its stretch for each ray, which knows its column of the distance map. */
class RayFanMesh extends ShadowMesh {
  constructor(rays: LightRaysParameters) {
    super(rays, [0, 1, 2], 3);
  }

  setCastCenter(center: IPoint) {
    const { floats, rim } = this;
    for (let vertex = 0, at = 0; vertex < this.verticesCount; vertex++, at += VERTEX_FLOATS) {
      const ray = Math.floor(vertex / 3);
      const corner = vertex % 3;
      const place = corner ? rim[ray + corner - 1]! : center;
      floats[at] = place.x;
      floats[at + 1] = place.y;
      floats[at + 2] = corner ? 1 : 0;
      floats[at + 3] = (ray + 0.5) / this.rays.totalRaysCount;
      floats[at + 4] = 0.5;
    }
  }
}

function rimOf({ occluderSize, horizontalRaysCount: long, verticalRaysCount: short }: LightRaysParameters) {
  const corners = [new Vector2D(0, 0), new Vector2D(1, 0), new Vector2D(1, 1), new Vector2D(0, 1), new Vector2D(0, 0)];
  const counts = occluderSize.width >= occluderSize.height ? [long, short, long, short] : [short, long, short, long];
  const sides = counts.flatMap((count, side) =>
    Array.from({ length: count + 1 }, (_, step) =>
      Vector2D.linearInterpolation(corners[side]!, corners[side + 1]!, step / (count + 1)),
    ),
  );
  return [...sides, corners[0]!];
}

abstract class AbstractShadowCaster extends MeshRenderObjectResource<ShadowMesh> {
  constructor(device: IGraphicsDevice, mesh: ShadowMesh) {
    super(device, mesh, BufferUsage.Static, BufferUsage.Dynamic);
  }

  setCastCenter(center: IPoint) {
    this.mesh.setCastCenter(center);
    this.uploadVertices();
  }
}

/** Drawn into the distance map, with the occlusion effect. */
export class ShadowCasterMesh extends AbstractShadowCaster {
  constructor(device: IGraphicsDevice, rays: LightRaysParameters) {
    super(device, new RayColumnsMesh(rays));
  }
}

/** Drawn into the light map, with the distance map as its texture. */
export class ShadowCasterMesh2 extends AbstractShadowCaster {
  constructor(device: IGraphicsDevice, rays: LightRaysParameters) {
    super(device, new RayFanMesh(rays));
  }
}
