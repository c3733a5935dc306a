import { ResourceType, shell } from '../envelope/shell';

export interface PreloaderImage {
  readonly texture: WebGLTexture;
  /** This length is in pixels. */
  readonly width: number;
  readonly height: number;
}

const shaderTexts = [
  `attribute vec2 aPosition;
attribute vec2 aTexture;
varying vec2 vTexture;
void main() { vTexture = aTexture; gl_Position = vec4(aPosition, 0.0, 1.0); }`,
  `precision mediump float;
uniform sampler2D u_texture;
varying vec2 vTexture;
void main() { gl_FragColor = texture2D(u_texture, vTexture); }`,
];
const stride = 16;

/** Draws whole pictures without the engine, which has not loaded yet. */
export class SpritePainter {
  private readonly program: WebGLProgram;
  private readonly vertexBuffer: WebGLBuffer;
  private readonly aPosition: number;
  private readonly aTexture: number;
  private readonly sampler: WebGLUniformLocation | null;
  private readonly vertices = new Float32Array(24);
  private readonly images: PreloaderImage[] = [];
  private isDisposed = false;

  constructor(private readonly gl: WebGLRenderingContext) {
    this.program = createProgram(gl);
    this.vertexBuffer = gl.createBuffer();
    this.aPosition = gl.getAttribLocation(this.program, 'aPosition');
    this.aTexture = gl.getAttribLocation(this.program, 'aTexture');
    this.sampler = gl.getUniformLocation(this.program, 'u_texture');
  }

  /** Returns nothing when the shell has no such picture, or when it comes too late. */
  async getImage(url: string): Promise<PreloaderImage | undefined> {
    await new Promise((done) => shell.__preloadResource(url, ResourceType.Image, done));
    const resource = this.isDisposed ? null : shell.__openResource(url, ResourceType.Image);
    if (!resource) return undefined;
    const { id, width = 0, height = 0 } = resource;
    const image = { texture: this.upload(id, width, height), width, height };
    this.images.push(image);
    return image;
  }

  /** Clears the view to black. `sourceFactor` tells how the pictures blend. */
  begin(width: number, height: number, sourceFactor: number) {
    const { gl } = this;
    // The client draws with the same context.
    for (const test of [gl.SCISSOR_TEST, gl.DEPTH_TEST, gl.STENCIL_TEST, gl.CULL_FACE]) gl.disable(test);
    gl.viewport(0, 0, width, height);
    gl.clearColor(0, 0, 0, 1);
    gl.clear(gl.COLOR_BUFFER_BIT);
    gl.enable(gl.BLEND);
    gl.blendFunc(sourceFactor, gl.ONE_MINUS_SRC_ALPHA);
    gl.useProgram(this.program);
    gl.uniform1i(this.sampler, 0);
    gl.enableVertexAttribArray(this.aPosition);
    gl.enableVertexAttribArray(this.aTexture);
    gl.activeTexture(gl.TEXTURE0);
  }

  /** The corners count from -1 to 1, upwards. */
  draw({ texture }: PreloaderImage, x1: number, y1: number, x2: number, y2: number) {
    const { gl } = this;
    // prettier-ignore
    this.vertices.set([
      x1, y1, 0, 1,   x2, y1, 1, 1,   x1, y2, 0, 0,
      x1, y2, 0, 0,   x2, y1, 1, 1,   x2, y2, 1, 0,
    ]);
    gl.bindTexture(gl.TEXTURE_2D, texture);
    gl.bindBuffer(gl.ARRAY_BUFFER, this.vertexBuffer);
    gl.vertexAttribPointer(this.aPosition, 2, gl.FLOAT, false, stride, 0);
    gl.vertexAttribPointer(this.aTexture, 2, gl.FLOAT, false, stride, 8);
    gl.bufferData(gl.ARRAY_BUFFER, this.vertices, gl.DYNAMIC_DRAW);
    gl.drawArrays(gl.TRIANGLES, 0, 6);
  }

  end() {
    this.gl.bindTexture(this.gl.TEXTURE_2D, null);
    this.gl.disableVertexAttribArray(this.aPosition);
    this.gl.disableVertexAttribArray(this.aTexture);
  }

  dispose() {
    this.isDisposed = true;
    this.gl.deleteBuffer(this.vertexBuffer);
    this.gl.deleteProgram(this.program);
    for (const { texture } of this.images.splice(0)) this.gl.deleteTexture(texture);
  }

  private upload(id: number, width: number, height: number): WebGLTexture {
    const { gl } = this;
    const texture = gl.createTexture();
    gl.bindTexture(gl.TEXTURE_2D, texture);
    gl.pixelStorei(gl.UNPACK_PREMULTIPLY_ALPHA_WEBGL, 1);
    gl.texImage2D(gl.TEXTURE_2D, 0, gl.RGBA, width, height, 0, gl.RGBA, gl.UNSIGNED_BYTE, id as never);
    gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_MIN_FILTER, gl.LINEAR);
    gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_MAG_FILTER, gl.LINEAR);
    gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_WRAP_S, gl.CLAMP_TO_EDGE);
    gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_WRAP_T, gl.CLAMP_TO_EDGE);
    return texture;
  }
}

function createProgram(gl: WebGLRenderingContext): WebGLProgram {
  const program = gl.createProgram();
  [gl.VERTEX_SHADER, gl.FRAGMENT_SHADER].forEach((stage, type) => {
    const shader = gl.createShader(stage)!;
    gl.shaderSource(shader, shaderTexts[type]!);
    gl.compileShader(shader);
    if (!gl.getShaderParameter(shader, gl.COMPILE_STATUS)) {
      throw new Error(`shader ${type} compile error: ${gl.getShaderInfoLog(shader)}`);
    }
    gl.attachShader(program, shader);
    gl.deleteShader(shader); // it lives as long as the program
  });
  gl.linkProgram(program);
  return program;
}
