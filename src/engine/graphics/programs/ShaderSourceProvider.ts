import { ShaderSources } from './ShaderSources';

export type ShaderStage = 'VERTEX_SHADER' | 'FRAGMENT_SHADER';

export class ShaderSourceProvider {
  getShaderSources(vertexName: string, fragmentName: string, defines: readonly string[]) {
    return new ShaderSources(
      defines,
      this.readShaderSourceFromFile(vertexName, 'VERTEX_SHADER'),
      this.readShaderSourceFromFile(fragmentName, 'FRAGMENT_SHADER'),
    );
  }

  /** A platform's provider knows the texts. */
  readShaderSourceFromFile(_name: string, _stage: ShaderStage) {
    return '';
  }
}
