import type { Polyline } from './Polyline';

/** A line with the colour in which it is drawn. */
export class ColoringLine {
  constructor(
    public color: number,
    public line: Polyline,
  ) {}

  clone(): ColoringLine {
    return new ColoringLine(this.color, this.line);
  }
}

/** Not drawn as a line: the cell within this outline is lit, and the icons that rest are dimmed meanwhile. */
export class LitCell extends ColoringLine {
  constructor({ color, line }: ColoringLine) {
    super(color, line);
  }
}
