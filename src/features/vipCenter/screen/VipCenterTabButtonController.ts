import { ui } from '#app/ui/controls/ui';
import { BottomPanelTabButtonUiControl } from '../../common/bottomPanel/BottomPanelTabButtonUiControl';
import { tabButton } from '../../common/bottomPanel/TabButtonControllerBase';
import { VipCenterGate } from '../data/VipCenterFeatureChecker';
import { OpenVipCenterEvent } from '../vipCenterMessages';
import { vipCenterTabButton } from './VipCenterTabButton.scene';

export class VipCenterTabButtonUiControl extends ui(BottomPanelTabButtonUiControl, vipCenterTabButton) {}

export class VipCenterTabButtonController extends tabButton({
  view: VipCenterTabButtonUiControl,
  gate: VipCenterGate,
}) {
  protected onTabButtonClicked() {
    this.events.sendMessage(new OpenVipCenterEvent());
  }
}
