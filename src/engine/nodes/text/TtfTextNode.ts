import { DynamicTextNode } from './DynamicTextNode';

/** A dynamic text in the font file that its scene names. */
export class TtfTextNode extends DynamicTextNode {}

export class MultilineTtfTextNode extends TtfTextNode {
  constructor(...values: ConstructorParameters<typeof TtfTextNode>) {
    super(...values);
    this.textRenderer.multiline = true;
  }
}
