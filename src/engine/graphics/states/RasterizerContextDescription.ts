import { Description } from '../Description';
import { Rectangle } from '../math/Rectangle';
import { ViewPort } from '../ViewPort';

export class RasterizerContextDescription extends Description {
  viewPortEnable = false;
  viewPort = new ViewPort();
  scissorTestEnable = false;
  scissor = new Rectangle();

  constructor(fields?: Partial<RasterizerContextDescription>) {
    super();
    this.assign(fields);
  }
}
