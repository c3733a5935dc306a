import { ui } from '#app/ui/controls/ui';
import * as kit from '../../kit';
import { marketScene } from './Slot925.scene';

export class Slot925MarketControl extends ui(kit.MarketControl, marketScene) {}
export class Slot925MarketProcessor extends kit.MarketProcessor {
  constructor() {
    super(Slot925MarketControl);
  }
}
