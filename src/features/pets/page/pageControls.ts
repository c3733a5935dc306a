import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { formatComposite } from '#engine/text/numericPattern';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import {
  petAccessory,
  petGamePassIndicator,
  petLevelBackground,
  petMainMenu,
  petPrizeNook,
  petTopPanel,
} from './PetPage.scene';

export class PetLevelBackgroundUiControl extends ui(SceneUiControlBase, petLevelBackground) {
  playSound() {
    this.sounds_SoundOn();
  }
}

export class PetTopPanelUiControl extends ui(SceneUiControlBase, petTopPanel) {
  private readonly levelPattern = this.nodes.levelText.text;
  private readonly progressPattern = this.nodes.progressText.text;

  setLevel(level: number) {
    this.nodes.levelText.text = formatComposite(this.levelPattern, level);
  }

  setProgress(current: number, maximum: number) {
    this.nodes.progressBar.numeric.max = Math.max(1, maximum);
    this.nodes.progressBar.numeric.value = current;
    this.nodes.progressText.text = formatComposite(this.progressPattern, Math.round(current), maximum);
  }
}

export class PetMainMenuUiControl extends ui(SceneUiControlBase, petMainMenu, {
  menuClicked: 'menuBtn',
  worldMapClicked: 'worldMapBtn',
  tutorialClicked: 'tutorialBtn',
}) {}

export class PetAccessoryUiControl extends ui(SceneUiControlBase, petAccessory, { storeButtonClicked: 'storeBtn' }) {
  setStoreIcon(icon: SceneUiControlBase) {
    this.nodes.iconHolder.setSingleChild(icon.rootNode);
  }

  setAccessoryIcon(icon: SceneUiControlBase) {
    this.nodes.iconHolder.setSingleChild(icon.rootNode);
  }
}

export class PetGamePassIndicatorUiControl extends ui(SceneUiControlBase, petGamePassIndicator, {
  passClicked: 'passBtn',
}) {}

export class PetPrizeNookUiControl extends ui(SceneUiControlBase, petPrizeNook, { caveButtonClicked: 'caveBtn' }) {
  get grandPrizePlaceHolder() {
    return this.nodes.grandPrizePlaceHolder;
  }

  showCoin(amount: number) {
    this.setCoinsAmount(amount);
  }

  glowOff() {
    this.glow_Off();
  }

  hideCaveAndTimer() {
    this.caveStates_Hide();
  }

  setBalanceAmount(balance: number) {
    this.nodes.balanceText.text = String(balance);
  }

  setCoinsAmount(amount: number) {
    this.nodes.coinsText.text = TypeExtensions.toShortenedString(amount);
  }
}
