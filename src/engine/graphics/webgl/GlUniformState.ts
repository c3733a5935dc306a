import type { ColorF } from '../math/ColorF';
import type { Matrix2D } from '../math/Matrix2D';
import type { Matrix4D } from '../math/Matrix4D';
import type { IPoint } from '../math/Vector2D';

/** A uniform of one linked program, with the values that GL holds for it: zeros at first. */
export class GlUniform {
  readonly values = new Float32Array(16);

  constructor(readonly location: WebGLUniformLocation) {}
}

type Target = GlUniform | undefined;

/** Uploads uniforms of the program in use, unless they hold these values already or the variant lacks them. */
export class GlUniformState {
  private readonly two = new Float32Array(2);
  private readonly four = new Float32Array(4);
  private readonly nine = new Float32Array(9);
  private readonly sixteen = new Float32Array(16);

  constructor(private readonly context: { readonly gl: WebGLRenderingContext }) {}

  uniform1i(uniform: Target, value: number) {
    if (this.changesVector(uniform, value, 0, 0, 0)) this.context.gl.uniform1i(uniform.location, value);
  }

  uniform1f(uniform: Target, value: number) {
    if (this.changesVector(uniform, value, 0, 0, 0)) this.context.gl.uniform1f(uniform.location, value);
  }

  uniform2f(uniform: Target, { x, y }: IPoint) {
    // Through an array, since a call would box the fractions, and masks set several of these in every frame.
    const { two } = this;
    two[0] = x;
    two[1] = y;
    if (changes(uniform, two)) this.context.gl.uniform2fv(uniform.location, two);
  }

  uniform3f(uniform: Target, x: number, y: number, z: number) {
    if (this.changesVector(uniform, x, y, z, 0)) this.context.gl.uniform3f(uniform.location, x, y, z);
  }

  uniform4f(uniform: Target, x: number, y: number, z: number, w: number) {
    if (this.changesVector(uniform, x, y, z, w)) this.context.gl.uniform4f(uniform.location, x, y, z, w);
  }

  uniformColor(uniform: Target, { r, g, b, a }: Readonly<ColorF>) {
    this.uniform4f(uniform, r, g, b, a);
  }

  uniformMatrix2(uniform: Target, { a, b, c, d }: Readonly<Matrix2D>) {
    const { four } = this;
    four[0] = a;
    four[1] = c;
    four[2] = b;
    four[3] = d;
    if (changes(uniform, four)) this.context.gl.uniformMatrix2fv(uniform.location, false, four);
  }

  /** The values follow each other column by column. */
  uniformMatrix3v(uniform: Target, values: ArrayLike<number>) {
    this.nine.set(values);
    if (changes(uniform, this.nine)) this.context.gl.uniformMatrix3fv(uniform.location, false, this.nine);
  }

  uniformMatrix4(uniform: Target, matrix: Readonly<Matrix4D>) {
    if (changes(uniform, matrix.copyRawDataTo(this.sixteen))) {
      this.context.gl.uniformMatrix4fv(uniform.location, false, this.sixteen);
    }
  }

  private changesVector(uniform: Target, x: number, y: number, z: number, w: number): uniform is GlUniform {
    const { four } = this;
    four[0] = x;
    four[1] = y;
    four[2] = z;
    four[3] = w;
    return changes(uniform, four);
  }
}

/** Notes the values in the uniform and tells whether they are new to it. */
function changes(uniform: Target, values: Float32Array): uniform is GlUniform {
  if (!uniform) return false;
  for (let at = 0; at < values.length; at++) {
    if (uniform.values[at] === values[at]) continue;
    uniform.values.set(values);
    return true;
  }
  return false;
}
