import { ShaderSourceProvider, type ShaderStage } from '../../programs/ShaderSourceProvider';
import { DefaultGlsl } from './DefaultGlsl';
import { ImageAdjustGlsl } from './ImageAdjustGlsl';

/** By program name. */
const texts: Readonly<Record<string, Partial<Record<ShaderStage, string>>>> = {
  DefaultGlsl,
  'EffectsShader.glsl': ImageAdjustGlsl,
};

/** On the web the texts are part of the script. */
export class WebShaderSourceProvider extends ShaderSourceProvider {
  override readShaderSourceFromFile(name: string, stage: ShaderStage) {
    return texts[name]?.[stage] ?? '';
  }
}
