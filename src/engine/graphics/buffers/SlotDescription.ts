import { Description } from '../Description';
import { VertexFormat, type VertexUsage } from '../enums';
import { VertexElement } from './VertexElement';

const formatBytes: Record<VertexFormat, number> = {
  [VertexFormat.Vector2D]: 8,
  [VertexFormat.Vector3D]: 12,
  [VertexFormat.Color]: 4,
  [VertexFormat.ColorF]: 16,
  [VertexFormat.Matrix2D]: 16,
  [VertexFormat.Vector4D]: 16,
};

/** What one vertex buffer of a draw holds. With step 0 it advances with each vertex, with 1 with each instance. */
export class SlotDescription extends Description {
  constructor(
    public stride = 0,
    public step = 0,
    public elements: readonly VertexElement[] = [],
  ) {
    super();
  }

  override equals(other: SlotDescription) {
    return (
      this.stride === other.stride &&
      this.step === other.step &&
      this.elements.length === other.elements.length &&
      this.elements.every((element, index) => element.equals(other.elements[index]!))
    );
  }

  /** The elements one after another, without gaps. */
  static packed(step: number, ...elements: readonly (readonly [VertexUsage, VertexFormat])[]) {
    const slot = new SlotDescription(0, step);
    slot.elements = elements.map(([usage, format]) => {
      const element = new VertexElement(slot.stride, format, usage);
      slot.stride += formatBytes[format];
      return element;
    });
    return slot;
  }
}
