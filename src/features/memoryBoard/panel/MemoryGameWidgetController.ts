import { BoardGameType } from '#framework/enums/BoardGameType';
import { FeatureType } from '#framework/enums/FeatureType';
import { barGameWidget } from '../../common/sidebar/games/barGameWidget';
import { IMemoryBoardGameAssetsProvider } from '../MemoryBoardGameAssetsProvider';

export class MemoryGameWidgetController extends barGameWidget({
  game: BoardGameType.MemoryBoard,
  feature: FeatureType.RozudevOzederizSetMatchFeature,
  art: IMemoryBoardGameAssetsProvider,
}) {}
