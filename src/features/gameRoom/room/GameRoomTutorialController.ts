import { inject } from '#core/di/inject';
import { whenAll } from '#core/tasks/tasks';
import { howToPlay } from '../../common/tutorials/HowToPlayPopup';
import { IGameRoomAssetsProvider } from '../art/GameRoomAssetsProvider';
import { GameRoomExceptionHandler } from '../data/gameRoomErrors';
import { GameRoomTutorialPageItemUiControl, GameRoomTutorialUiControl } from './gameRoomLobbyControls';

/** How the room works. The server gives a picture and a line for each page. */
export class GameRoomTutorialController extends howToPlay({
  view: GameRoomTutorialUiControl,
  pages: 3,
  errors: GameRoomExceptionHandler,
}) {
  private readonly assets = this.owns(inject(IGameRoomAssetsProvider));

  protected override async createPageAsync(page: number) {
    const token = this.disposeToken;
    const [item, art] = await whenAll([
      this.controls.createAndInitializeAsync(GameRoomTutorialPageItemUiControl, { token }),
      this.assets.getTutorialImageAssetsAsync(token),
    ]);
    item.nodes.wordsText.text = art.get(`text${page}`) ?? '';
    await this.assets.loadImageAsync(art.get(`page${page}`), item.holder, token);
    return item;
  }
}
