import { LayoutDescription } from '../buffers/LayoutDescription';
import { SlotDescription } from '../buffers/SlotDescription';
import { BufferUsage, InterruptBatchReason, PrimitiveType, VertexFormat, VertexUsage } from '../enums';
import type { Transform2D } from '../math/Transform2D';
import { ProgramDefines } from '../programs/programDefines';
import type { RenderSupport } from '../RenderSupport';
import type { Texture2D } from '../textures/Texture2D';
import type { BatchStateManager } from './BatchStateManager';
import type { ChainedBufferView } from './ChainedBufferView';
import type { IRenderBuffer } from './IRenderBuffer';
import type { ISpriteBatch } from './ISpriteBatch';
import type { IQuad } from './Quad';
import { StagingArray } from './StagingArray';

const MAX_INSTANCES = 4096;
const INSTANCE_BYTES = 60;
const LAYOUT_IDENTIFIER = 4640;

/** Leaves the corners to the graphics card: one record for each quad over the shared unit square. */
export class InstancedSpriteBatch implements ISpriteBatch, IRenderBuffer {
  private readonly layout = InstancedSpriteBatch.createDescription();
  private readonly staging = new StagingArray(MAX_INSTANCES * INSTANCE_BYTES);
  private readonly floats = new Float32Array(this.staging.buffer);
  private readonly words = new Int32Array(this.staging.buffer);
  private readonly stream: ChainedBufferView;
  private texture: Texture2D | undefined = undefined;
  private count = 0;

  constructor(
    private readonly support: RenderSupport,
    private readonly states: BatchStateManager,
  ) {
    this.stream = support.bufferingManager.createVertexBuffer(INSTANCE_BYTES, MAX_INSTANCES, BufferUsage.Stream);
  }

  static createDescription() {
    const { Position, TextureCoordinate, Origin, Transform, Color } = VertexUsage;
    const { Vector2D, Vector4D, Matrix2D } = VertexFormat;
    const corner = SlotDescription.packed(0, [Position, Vector2D], [TextureCoordinate, Vector2D]);
    const instance = SlotDescription.packed(
      1,
      [Position, Vector4D],
      [TextureCoordinate, Vector4D],
      [Origin, Vector2D],
      [Transform, Matrix2D],
      [Color, VertexFormat.Color],
    );
    return new LayoutDescription([corner, instance], LAYOUT_IDENTIFIER);
  }

  draw(texture: Texture2D | undefined, quad: IQuad, { position, origin, transform }: Transform2D, worldColor: number) {
    if (this.count === MAX_INSTANCES) this.states.flush(InterruptBatchReason.VerticesBufferFull);
    // WebGL 1 cannot begin a draw at a later instance, so each texture is a batch of its own.
    if (this.count > 0 && texture !== this.texture) this.states.flush(InterruptBatchReason.TextureChange);
    if (this.states.activeBuffer !== this) this.states.activate(this);
    this.texture = texture;
    const { floats } = this;
    let at = (this.count++ * INSTANCE_BYTES) / 4;
    floats[at++] = position.x;
    floats[at++] = position.y;
    floats[at++] = quad.x2 - quad.x1;
    floats[at++] = quad.y2 - quad.y1;
    floats[at++] = quad.u1;
    floats[at++] = quad.v1;
    floats[at++] = quad.u2 - quad.u1;
    floats[at++] = quad.v2 - quad.v1;
    floats[at++] = origin.x - quad.x1;
    floats[at++] = origin.y - quad.y1;
    floats[at++] = transform.a;
    floats[at++] = transform.b;
    floats[at++] = transform.c;
    floats[at++] = transform.d;
    this.words[at] = worldColor;
  }

  drawGathered() {
    const { graphicsDevice, quadIndices, quadVertices } = this.support;
    const context = graphicsDevice.immediateContext;
    if (this.states.beginEffect(this.texture, ProgramDefines.COLORING | ProgramDefines.INSTANCING)) {
      context.primitiveType = PrimitiveType.TriangleList;
      context.layoutDescription = this.layout;
      context.indexBuffer = quadIndices.indexBuffer;
      context.vertexBuffers[0] = quadVertices.vertexBuffer.dataBuffer;
      context.vertexBuffers[1] = this.stream.write(this.staging, this.count).dataBuffer;
      context.drawIndexedInstancedPrimitives(0, 6, this.count);
      this.states.endEffect();
    }
  }

  discard() {
    this.count = 0;
  }
}
