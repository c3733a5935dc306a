import { WebGlInfoProbe } from './WebGlInfoProbe';

/** What draws behind a context. One that does not tell counts as software. */
export class GlExtRenderInfo {
  readonly vendor: string | undefined;
  readonly renderer: string | undefined;

  constructor(deviceContext: { readonly gl: WebGLRenderingContext }) {
    const { vendor, renderer } = WebGlInfoProbe.getUnmaskedInfo(deviceContext.gl);
    this.vendor = vendor;
    this.renderer = renderer;
  }

  get isSoftwareGL() {
    return this.renderer === undefined || /SwiftShader|Software/.test(this.renderer);
  }
}
