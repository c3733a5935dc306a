import { type ControlPlace, IUiControlFactory, type UiControlClass } from '#app/ui/controls/IUiControlFactory';
import { inject } from '#core/di/inject';
import { FeatureType } from '#framework/enums/FeatureType';
import { RemoteAssetsTypeTools } from '#framework/enums/RemoteAssetsType';
import { createThemedAsync } from '../common/barGames/board/themedControls';
import { IMemoryBoardGameFeatureChecker } from './memoryBoardServices';

/** Creates the controls of the theme that is on. */
export class MemoryBoardGameUiControlFactory {
  private readonly controls = inject(IUiControlFactory);
  private readonly memoryBoardGameFeatureChecker = inject(IMemoryBoardGameFeatureChecker);

  async createAndInitializeProgressPanelUiControlAsync(place: ControlPlace) {
    const { MemoryBoardGameProgressionPanelUiControl, RidoVozudProgressionPanelUiControl } =
      await import('./panel/MemoryBoardGameProgressionPanelUiControl');
    const isWinter = this.memoryBoardGameFeatureChecker.getCurrentFeatureType() === FeatureType.XmasSetMatchFeature;
    const type = isWinter ? RidoVozudProgressionPanelUiControl : MemoryBoardGameProgressionPanelUiControl;
    return this.controls.createAndInitializeAsync(type, place);
  }

  /** Serves the controls of the board, whose scenes stand in a folder that is named after the theme. */
  createAndInitializeAsync<C extends UiControlClass>(type: C, place: ControlPlace) {
    const theme = RemoteAssetsTypeTools.toText(this.memoryBoardGameFeatureChecker.getRemoteAssetsType());
    return createThemedAsync(this.controls, type, place, [theme]);
  }
}
export { MemoryBoardGameUiControlFactory as IMemoryBoardGameUiControlFactory };
