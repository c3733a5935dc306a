import type { IGraphicsDevice } from '../../IGraphicsDevice';
import { ProgramDefines } from '../../programs/programDefines';
import { ShaderSources } from '../../programs/ShaderSources';
import { TextureSlotsGlsl } from '../shaders/TextureSlotsGlsl';
import { GlProgram } from './GlProgram';

/** Draws quads of several textures at once: each vertex says which unit it reads. */
export class GlTextureSlotsProgram extends GlProgram {
  constructor(
    device: IGraphicsDevice,
    private readonly slotCount: number,
  ) {
    super(device, ProgramDefines.TEXTURING | ProgramDefines.COLORING | ProgramDefines.PREMULT_ALPHA, 0);
    this.link(new ShaderSources([], TextureSlotsGlsl.VERTEX_SHADER, TextureSlotsGlsl.fragmentShader(slotCount)));
  }

  get fragmentProgramName() {
    return 'TextureSlotsGlsl';
  }

  protected override initializeUniformLocations() {
    for (let slot = 0; slot < this.slotCount; slot++) this.assignSampler(`us_slot${slot}`, slot);
    super.initializeUniformLocations();
  }
}
