import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { gameRoomButton } from './GameRoom.scene';

export class GameRoomButtonUiControl extends ui(SceneUiControlBase, gameRoomButton, { clicked: 'roomBtn' }) {}
