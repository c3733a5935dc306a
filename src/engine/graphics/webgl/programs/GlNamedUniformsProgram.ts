import type { GlUniform } from '../GlUniformState';
import { GlProgram, switchNames } from './GlProgram';

/** A program that is described by the name of its texts, its own switches and the names of its uniforms. */
export abstract class GlNamedUniformsProgram<Name extends string> extends GlProgram {
  protected abstract readonly switches: Readonly<Record<string, number>>;
  protected abstract readonly uniformNames: readonly Name[];
  /** A variant lacks those that its switches leave out. */
  protected locations!: Record<Name, GlUniform | undefined>;

  override get vertexProgramName() {
    return this.fragmentProgramName;
  }

  override capabilities(list: string[]) {
    super.capabilities(list);
    list.push(...switchNames(this.switches, this.userDefines));
  }

  protected override initializeUniformLocations() {
    const found = this.uniformNames.map((name) => [name, this.findUniform(name)]);
    this.locations = Object.fromEntries(found) as typeof this.locations;
    super.initializeUniformLocations();
  }
}
