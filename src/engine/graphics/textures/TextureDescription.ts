import { Description } from '../Description';
import { ColorTools } from '../math/ColorTools';
import { Size } from '../math/Size';

/** A texture of one colour. */
export class TextureDescription extends Description {
  size = new Size(1, 1);
  color = ColorTools.WHITE;
  premultiplied = false;

  constructor(fields?: Partial<TextureDescription>) {
    super();
    this.assign(fields);
  }
}
