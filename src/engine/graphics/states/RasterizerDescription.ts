import { Description } from '../Description';
import { CullMode, FillMode } from '../enums';

export class RasterizerDescription extends Description {
  static readonly SCISSOR_DISABLE_VIEW_PORT_DISABLE = new RasterizerDescription();
  static readonly SCISSOR_DISABLE_VIEW_PORT_ENABLE = new RasterizerDescription({ viewPortEnable: true });
  static readonly SCISSOR_ENABLE_VIEW_PORT_DISABLE = new RasterizerDescription({ scissorTestEnable: true });
  static readonly SCISSOR_ENABLE_VIEW_PORT_ENABLE = new RasterizerDescription({
    scissorTestEnable: true,
    viewPortEnable: true,
  });

  scissorTestEnable = false;
  viewPortEnable = false;
  cullMode = CullMode.None;
  fillMode = FillMode.Solid;

  constructor(fields?: Partial<RasterizerDescription>) {
    super();
    this.assign(fields);
  }

  override equals(other: this): boolean {
    return RasterizerDescriptionComparer.equals(this, other);
  }
}

export class RasterizerDescriptionComparer {
  static equals(a: RasterizerDescription, b: RasterizerDescription) {
    return (
      a.scissorTestEnable === b.scissorTestEnable &&
      a.viewPortEnable === b.viewPortEnable &&
      a.cullMode === b.cullMode &&
      a.fillMode === b.fillMode
    );
  }
}
