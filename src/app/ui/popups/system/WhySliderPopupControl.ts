import { SceneUiControlBase } from '../../controls/SceneUiControlBase';
import { ui } from '../../controls/ui';
import { whySlider } from './WhySlider.scene';

export class WhySliderPopupControl extends ui(SceneUiControlBase, whySlider) {
  readonly rootSlider = this.nodes.WhySlider;
}
