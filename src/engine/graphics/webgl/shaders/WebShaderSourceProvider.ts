import { ShaderSourceProvider, type ShaderStage } from '../../programs/ShaderSourceProvider';
import { BlurGlsl } from './BlurGlsl';
import { DefaultGlsl } from './DefaultGlsl';
import { ImageAdjustGlsl } from './ImageAdjustGlsl';
import { LightMapGlsl } from './LightMapGlsl';
import { MultiLightGlsl } from './MultiLightGlsl';
import { OcclusionGlsl } from './OcclusionGlsl';
import { SdfGlsl } from './SdfGlsl';
import { PixelShader3D, VertexShader3D } from './singleLightGlsl';

/** Keyed by program name. */
const texts: Readonly<Record<string, Partial<Record<ShaderStage, string>>>> = {
  DefaultGlsl,
  'EffectsShader.glsl': ImageAdjustGlsl,
  BlurGlsl,
  SdfGlsl,
  LightMapGlsl,
  OcclusionGlsl,
  MultiLightGlsl,
  VertexShader3D,
  PixelShader3D,
};

/** On the web the texts are part of the script. */
export class WebShaderSourceProvider extends ShaderSourceProvider {
  override readShaderSourceFromFile(name: string, stage: ShaderStage) {
    return texts[name]?.[stage] ?? '';
  }
}
