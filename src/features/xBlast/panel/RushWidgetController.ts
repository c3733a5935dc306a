import { BoardGameType } from '#framework/enums/BoardGameType';
import { FeatureType } from '#framework/enums/FeatureType';
import { barGameWidget } from '../../common/sidebar/games/barGameWidget';
import { IXBlastAssetsProvider } from '../XBlastAssetsProvider';

export class RushWidgetController extends barGameWidget({
  game: BoardGameType.XBlast,
  feature: FeatureType.BlastGameFeature,
  art: IXBlastAssetsProvider,
}) {}
