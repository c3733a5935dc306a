import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { dozaZovavLobbyButton } from './DozaZovavMap.scene';

export class DozaZovavLobbyButtonUiControl extends ui(SceneUiControlBase, dozaZovavLobbyButton, {
  clicked: 'mapBtn',
}) {}
