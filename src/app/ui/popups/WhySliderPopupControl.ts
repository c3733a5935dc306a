import { SceneUiControlBase } from '../SceneUiControlBase';
import { ui } from '../ui';
import { whySlider } from './WhySlider.scene';

export class WhySliderPopupControl extends ui(SceneUiControlBase, whySlider) {
  readonly rootSlider = this.nodes.WhySlider;
}
