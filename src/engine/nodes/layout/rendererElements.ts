import type { IRectangle } from '../../graphics/math/RectangleBase';
import { type ISize, Size } from '../../graphics/math/Size';
import type { AbstractTextRenderer } from '../../text/renderers/AbstractTextRenderer';
import { LayoutElement, LayoutElementFlags } from './LayoutElement';

const wholeSize = ({ width, height }: ISize) => new Size(Math.round(width), Math.round(height));

/** Prefers the size of a text, and asks for a new layout when that changes. */
export class CollapsibleTextLayoutElement extends LayoutElement {
  private renderer: AbstractTextRenderer | undefined;

  get textRenderer() {
    return this.renderer;
  }

  set textRenderer(renderer: AbstractTextRenderer | undefined) {
    this.renderer?.visualTextChanged.remove(this.reset, this);
    this.renderer = renderer;
    renderer?.visualTextChanged.add(this.reset, this);
    this.reset();
  }

  /** An empty text then has no height either. */
  get collapseEmptyText() {
    return this.hasFlag(LayoutElementFlags.Collapse);
  }

  set collapseEmptyText(isSet: boolean) {
    this.setFlag(LayoutElementFlags.Collapse, isSet);
  }

  override getRealSize(result = new Size()) {
    return result.copyFrom(this.renderer?.textBounds ?? Size.EMPTY);
  }

  override getPrefferedSize(result = new Size()) {
    return this.collapseEmptyText && !this.renderer?.text ? result.set(0, 0) : super.getPrefferedSize(result);
  }

  protected override onElementRectChanged() {
    super.onElementRectChanged();
    if (this.renderer) this.resize(this.renderer);
  }

  protected resize(renderer: AbstractTextRenderer) {
    this.transformModel.origin = renderer.position;
    renderer.size = wholeSize(this.elementRect);
  }
}

/** A text that wraps at the width that it gets, and so may need another height afterwards. */
export class TextBlockLayoutElement extends CollapsibleTextLayoutElement {
  /** Asking for the width of the wrapped text instead would make it narrower with every layout. */
  private boxWidth = 0;

  get textBlockRenderer() {
    return this.textRenderer;
  }

  set textBlockRenderer(renderer: AbstractTextRenderer | undefined) {
    this.boxWidth = renderer?.size.width ?? 0;
    this.textRenderer = renderer;
  }

  override getRealSize(result = new Size()) {
    const { width, height } = super.getRealSize(result);
    return result.set(this.boxWidth || Math.ceil(width), Math.ceil(height));
  }

  protected override resize(renderer: AbstractTextRenderer) {
    if (!this.boxWidth && !this.prefferedSize.width && !this.freeSpacePart.width) return;
    const formerWidth = renderer.size.width;
    super.resize(renderer);
    if (renderer.size.width !== formerWidth) this.reset();
  }
}

/** Makes the scissor of a rasterizer as large as what it gets. */
export class RasterizerLayoutElement extends LayoutElement {
  private model: { scissor: IRectangle } | undefined;
  private readonly givenSize = new Size();

  get rasterizerModel() {
    return this.model;
  }

  set rasterizerModel(model: { scissor: IRectangle } | undefined) {
    this.model = model;
    this.givenSize.copyFrom(model?.scissor ?? Size.EMPTY);
  }

  override getRealSize(result = new Size()) {
    return result.copyFrom(this.givenSize);
  }

  protected override onElementRectChanged() {
    super.onElementRectChanged();
    const { width, height } = wholeSize(this.elementRect);
    if (this.model) this.model.scissor = { x: 0, y: 0, width, height };
  }
}
