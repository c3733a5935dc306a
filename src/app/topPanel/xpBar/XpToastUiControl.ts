import { SceneUiControlBase } from '../../ui/controls/SceneUiControlBase';
import { ui } from '../../ui/controls/ui';
import { xpToast } from './XpBar.scene';

export enum XpToastType {
  SHOW,
  END,
}

export class XpToastUiControl extends ui(SceneUiControlBase, xpToast) {
  setContent(title: string, text: string, type: XpToastType) {
    this.nodes.title.text = title;
    this.nodes.message.text = text;
    this.nodes.toastStates.postStateMachineEvent(type === XpToastType.END ? 'END' : 'SHOW');
  }
}
