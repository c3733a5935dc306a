import { ui } from '#app/ui/controls/ui';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { petWorldMap } from './PetWorldMap.scene';

export class PetWorldMapPopupUiControl extends ui(PopupV3Layout<void>, petWorldMap, {
  dragonValleyClicked: 'dragonValleyBtn',
  tigerSavannahClicked: 'tigerSavannahBtn',
  yetiIceWorldClicked: 'yetiIceWorldBtn',
  turtleSeaWorldClicked: 'turtleSeaWorldBtn',
  corgiCastleClicked: 'corgiCastleBtn',
  pandaForestClicked: 'pandaForestBtn',
  unicornMountainClicked: 'unicornMountainBtn',
  closeClicked: 'closeBtn',
}) {}
