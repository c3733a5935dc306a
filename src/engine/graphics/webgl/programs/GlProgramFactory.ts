import type { IGraphicsDevice } from '../../IGraphicsDevice';
import { AbstractProgramFactory, type ProgramClass } from '../../programs/AbstractProgramFactory';
import { ProgramType } from '../../programs/programDefines';
import type { ShaderSourceProvider } from '../../programs/ShaderSourceProvider';
import { WebShaderSourceProvider } from '../shaders/WebShaderSourceProvider';
import { GlBrightnessProgram, GlContrastProgram, GlHueProgram, GlSaturationProgram } from './colorAdjustPrograms';
import { GlBlurProgram, GlLightMapProgram, GlOcclusionProgram, GlSdfProgram } from './flatEffectPrograms';
import { GlDefaultProgram } from './GlDefaultProgram';
import { GlMultiLightProgram, GlSingleLightProgram } from './meshPrograms';

export class GlProgramFactory extends AbstractProgramFactory {
  private readonly classes = new Map<number, ProgramClass>([
    [ProgramType.SINGLE_LIGHT, GlSingleLightProgram],
    [ProgramType.DEFAULT, GlDefaultProgram],
    [ProgramType.BRIGHTNESS, GlBrightnessProgram],
    [ProgramType.CONTRAST, GlContrastProgram],
    [ProgramType.SATURATION, GlSaturationProgram],
    [ProgramType.HUE, GlHueProgram],
    [ProgramType.BLUR, GlBlurProgram],
    [ProgramType.DISTANCE_FIELD, GlSdfProgram],
    [ProgramType.LIGHT_MAP, GlLightMapProgram],
    [ProgramType.OCCLUSION, GlOcclusionProgram],
    [ProgramType.SUPPLEMENTED, GlDefaultProgram],
    [ProgramType.MULTI_LIGHT, GlMultiLightProgram],
  ]);

  constructor(private readonly sourceProvider: ShaderSourceProvider = new WebShaderSourceProvider()) {
    super();
  }

  createProgram(device: IGraphicsDevice, programType: number, defines: number, userDefines: number) {
    const Program = this.classes.get(programType);
    if (!Program) return undefined;
    const program = new Program(device, defines, userDefines);
    const switches: string[] = [];
    program.capabilities(switches);
    program.link(
      this.sourceProvider.getShaderSources(program.vertexProgramName, program.fragmentProgramName, switches),
    );
    return program;
  }

  registerProgram(programType: number, creator: ProgramClass) {
    this.classes.set(programType, creator);
  }
}
