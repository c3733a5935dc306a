/** The two texts of a program and the switches that go before them. */
export class ShaderSources {
  static readonly DEFINE_STRING = '#define ';

  constructor(
    readonly defines: readonly string[],
    readonly vertexShaderSource: string,
    readonly fragmentShaderSource: string,
  ) {}

  getVertexShaderSource() {
    return ShaderSources.addDefines(this.defines, this.vertexShaderSource);
  }

  getFragmentShaderSource() {
    return ShaderSources.addDefines(this.defines, this.fragmentShaderSource);
  }

  static addDefines(defines: readonly string[], text: string) {
    return [...defines.map((name) => ShaderSources.DEFINE_STRING + name), text].join('\n');
  }
}
