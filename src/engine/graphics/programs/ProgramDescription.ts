import { Description } from '../Description';

export class ProgramDescription extends Description {
  constructor(
    public type = 0,
    public defines = 0,
    public userDefines = 0,
  ) {
    super();
  }

  override equals(other: ProgramDescription) {
    return this.type === other.type && this.defines === other.defines && this.userDefines === other.userDefines;
  }
}
