import { Description } from '../Description';
import { CompareFunction, StencilOperation } from '../enums';

const depth = { depthEnable: true, depthWriteEnable: true };
const stencil = { stencilEnable: true, referenceValue: 1, stencilMask: 0xff, stencilWriteMask: 0xff };

export class DepthStencilDescription extends Description {
  static readonly DISABLED = new DepthStencilDescription();
  static readonly DEPTH_LESS = new DepthStencilDescription({ ...depth, depthFunction: CompareFunction.Less });
  static readonly DEPTH_GREATER = new DepthStencilDescription({ ...depth, depthFunction: CompareFunction.Greater });
  /** Draws, and marks what it covers. */
  static readonly STENCIL_ALWAYS_REPLACE = new DepthStencilDescription({
    ...stencil,
    stencilFunction: CompareFunction.Always,
    zPass: StencilOperation.Replace,
  });
  /** Only marks. */
  static readonly STENCIL_NEVER_REPLACE = new DepthStencilDescription({
    ...stencil,
    stencilFunction: CompareFunction.Never,
    fail: StencilOperation.Replace,
  });
  /** Draws where it is marked. */
  static readonly STENCIL_EQUAL_KEEP = new DepthStencilDescription({
    ...stencil,
    stencilFunction: CompareFunction.Equal,
  });
  static readonly STENCIL_NOT_EQUAL_KEEP = new DepthStencilDescription({
    ...stencil,
    stencilFunction: CompareFunction.NotEqual,
  });

  depthEnable = false;
  depthWriteEnable = false;
  depthFunction = CompareFunction.Never;
  stencilEnable = false;
  referenceValue = 0;
  stencilMask = 0;
  stencilWriteMask = 0;
  stencilFunction = CompareFunction.Never;
  fail = StencilOperation.Keep;
  zFail = StencilOperation.Keep;
  zPass = StencilOperation.Keep;

  constructor(fields?: Partial<DepthStencilDescription>) {
    super();
    this.assign(fields);
  }
}
