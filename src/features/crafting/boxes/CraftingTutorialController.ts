import { ui } from '#app/ui/controls/ui';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { howToPlay } from '../../common/tutorials/HowToPlayPopup';
import { craftingTutorial } from './CraftingHints.scene';

class CraftingTutorialUiControl extends ui(PopupV3Layout, craftingTutorial) {}

/** Explains the trucks, from the first box of ingredients to the prize of a stage. */
export class CraftingTutorialController extends howToPlay({ view: CraftingTutorialUiControl, pages: 4 }) {}
