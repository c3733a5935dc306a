import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { fortuneCookieButton } from './FortuneCookie.scene';

export class FortuneCookieButtonUiControl extends ui(SceneUiControlBase, fortuneCookieButton, {
  clicked: 'cookieBtn',
}) {}
