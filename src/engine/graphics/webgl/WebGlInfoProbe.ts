import { MathHelper } from '../math/MathHelper';

/** Describes a context. */
export class WebGlInfoProbe {
  constructor(private readonly gl: WebGLRenderingContext) {}

  getWebGLInfo() {
    const { gl } = this;
    const text = (parameter: number) => gl.getParameter(parameter) as string;
    const unmasked = WebGlInfoProbe.getUnmaskedInfo(gl);
    return {
      glVersion: text(gl.VERSION),
      shadingLanguageVersion: text(gl.SHADING_LANGUAGE_VERSION),
      vendor: text(gl.VENDOR),
      renderer: text(gl.RENDERER),
      unMaskedVendor: unmasked.vendor ?? '',
      unMaskedRenderer: unmasked.renderer ?? '',
      angle: WebGlInfoProbe.getAngle(gl),
    };
  }

  /** Guesses whether the browser translates to Direct3D, which shows in that it cannot draw wide lines. */
  static getAngle(gl: WebGLRenderingContext, platformName = globalThis.navigator?.platform) {
    const isTranslated =
      (platformName === 'Win32' || platformName === 'Win64') &&
      !['Internet Explorer', 'Microsoft Edge'].includes(gl.getParameter(gl.RENDERER) as string) &&
      WebGlInfoProbe.describeRange(gl.getParameter(gl.ALIASED_LINE_WIDTH_RANGE) as Float32Array) === '[1, 1]';
    if (!isTranslated) return 'No';
    const limits = [gl.MAX_VERTEX_UNIFORM_VECTORS, gl.MAX_FRAGMENT_UNIFORM_VECTORS];
    return limits.every((limit) => MathHelper.isPowerOfTwo(gl.getParameter(limit) as number))
      ? 'Yes, D3D11'
      : 'Yes, D3D9';
  }

  /** Neither is there when the browser hides them. */
  static getUnmaskedInfo(gl: WebGLRenderingContext): { vendor?: string; renderer?: string } {
    const extension = gl.getExtension('WEBGL_debug_renderer_info');
    if (!extension) return {};
    return {
      vendor: gl.getParameter(extension.UNMASKED_VENDOR_WEBGL) as string,
      renderer: gl.getParameter(extension.UNMASKED_RENDERER_WEBGL) as string,
    };
  }

  static describeRange(range: ArrayLike<number>) {
    return `[${range[0]}, ${range[1]}]`;
  }
}
