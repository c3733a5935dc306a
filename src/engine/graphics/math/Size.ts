export interface ISize {
  readonly width: number;
  readonly height: number;
}

/** Sizes in pixels and sizes in scene units share this class: it cuts no fractions off. */
export class Size {
  static readonly EMPTY: Readonly<Size> = new Size();

  width = 0;
  height = 0;

  constructor(width = 0, height = 0) {
    this.width = width;
    this.height = height;
  }

  get isEmpty() {
    return this.width <= 0 || this.height <= 0;
  }

  set(width: number, height: number) {
    this.width = width;
    this.height = height;
    return this;
  }

  copyFrom(other: ISize) {
    return this.set(other.width, other.height);
  }

  clone() {
    return new Size(this.width, this.height);
  }

  equals(other: ISize) {
    return this.width === other.width && this.height === other.height;
  }

  toString() {
    return `${this.width}x${this.height}`;
  }
}
