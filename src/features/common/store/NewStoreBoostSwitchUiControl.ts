import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { newStoreBoostSwitch } from './BoostSwitch.scene';

export class NewStoreBoostSwitchUiControl extends ui(SceneUiControlBase, newStoreBoostSwitch, {
  clicked: 'switchBtn',
}) {
  /** It is kept here, so that it outlasts an update of the options. */
  isOn = false;

  show(isOffered: boolean, price: string) {
    this.nodes.priceText.text = `Boost +${price}`;
    this.nodes.switchStates.postStateMachineEvent(!isOffered ? 'Hide' : this.isOn ? 'Boosted' : 'Plain');
  }
}
