import { Transform2D } from '../../../graphics/math/Transform2D';
import { type IVertex2D, Vertex2D } from '../../../graphics/meshes/Vertex2D';
import type { TransformModel } from '../../../graphics/models/TransformModel';
import type { RenderContext } from '../../../graphics/RenderContext';
import type { Texture2D } from '../../../graphics/textures/Texture2D';
import { Reference } from '../../../resources/DisposableExtension';
import type { MeshData, SkinnedMeshData } from './meshData';

export class MeshInterpolator {
  mesh: MeshData | undefined;
}

/** Moves the vertices of a skinned mesh with its bones. */
export class SkinnedMeshInterpolator {
  vertices: readonly Vertex2D[] = [];
  private data: SkinnedMeshData | undefined;

  get skinnedMesh() {
    return this.data;
  }

  set skinnedMesh(mesh: SkinnedMeshData | undefined) {
    this.data = mesh;
    this.vertices = mesh?.textureCoordinates.map(({ x, y }) => new Vertex2D(0, 0, x, y)) ?? [];
  }

  /** Puts the vertices into the world. A bone that is not there pulls as the fallback would. */
  interpolate(bones: readonly Transform2D[], fallback: Transform2D) {
    const { skinnedVertices, boneVertices } = this.data!;
    for (let index = 0, next = 0; index < this.vertices.length; index++) {
      const vertex = this.vertices[index]!;
      vertex.x = 0;
      vertex.y = 0;
      for (const end = next + skinnedVertices[index]!.boneVertexCount; next < end; next++) {
        const { position: place, boneIndex, weight } = boneVertices[next]!;
        const { position, origin, transform } = bones[boneIndex] ?? fallback;
        const x = place.x - origin.x;
        const y = place.y - origin.y;
        vertex.x += weight * (transform.a * x + transform.b * y + position.x);
        vertex.y += weight * (transform.c * x + transform.d * y + position.y);
      }
    }
  }
}

abstract class AbstractMeshRenderer {
  private readonly held = new Reference<Texture2D>();

  /** Without one the mesh is filled with its node's colour. */
  get texture() {
    return this.held.value;
  }

  set texture(texture: Texture2D | undefined) {
    this.held.value = texture;
  }

  abstract draw(context: RenderContext, model: TransformModel): void;

  dispose() {
    this.held.dispose();
  }

  protected drawVertices(
    { meshBatch }: RenderContext,
    { primitiveType, indices }: MeshData | SkinnedMeshData,
    vertices: readonly IVertex2D[],
    { position, origin, transform }: Transform2D,
    color: number,
  ) {
    meshBatch.begin(primitiveType, this.texture, indices.length, vertices.length);
    meshBatch.add(indices, vertices, position, origin, transform, color);
  }
}

export class MeshRenderer extends AbstractMeshRenderer {
  readonly meshInterpolator = new MeshInterpolator();

  draw(context: RenderContext, { worldTransform, worldColor }: TransformModel) {
    const { mesh } = this.meshInterpolator;
    if (mesh) this.drawVertices(context, mesh, mesh.vertices, worldTransform, worldColor);
  }
}

export class SkinnedMeshRenderer extends AbstractMeshRenderer {
  readonly skinnedMeshInterpolator = new SkinnedMeshInterpolator();
  /** These are the transforms in the world, by bone index. */
  boneTransforms: readonly Transform2D[] = [];

  draw(context: RenderContext, { worldTransform, worldColor }: TransformModel) {
    const interpolator = this.skinnedMeshInterpolator;
    if (!interpolator.skinnedMesh) return;
    interpolator.interpolate(this.boneTransforms, worldTransform);
    this.drawVertices(context, interpolator.skinnedMesh, interpolator.vertices, Transform2D.IDENTITY, worldColor);
  }
}
