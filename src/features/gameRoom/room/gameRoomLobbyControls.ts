import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import {
  gameRoomBackground,
  gameRoomLight,
  gameRoomLobby,
  gameRoomTutorial,
  tutorialPageItem,
} from './GameRoomLobby.scene';

export class GameRoomLobbyUiControl extends ui(SceneUiControlBase, gameRoomLobby, {
  leftArrowClicked: 'leftArrowBtn',
  rightArrowClicked: 'rightArrowBtn',
}) {}

export class GameRoomLobbyBackgroundUiControl extends ui(SceneUiControlBase, gameRoomBackground) {}

export class GameRoomLobbyLightUiControl extends ui(SceneUiControlBase, gameRoomLight) {}

export class GameRoomTutorialPageItemUiControl extends ui(SceneUiControlBase, tutorialPageItem) {
  get holder() {
    return this.nodes.bgPlaceholder;
  }
}

export class GameRoomTutorialUiControl extends ui(PopupV3Layout, gameRoomTutorial) {}
