import { BoardGameType } from '#framework/enums/BoardGameType';
import { FeatureType } from '#framework/enums/FeatureType';
import { barGameWidget } from '../../common/sidebar/games/barGameWidget';
import { TreasureHuntDynamicResourceProvider } from '../treasureHuntServices';

export class TreasureHuntWidgetController extends barGameWidget({
  game: BoardGameType.TreasureHunt,
  feature: FeatureType.TreasureHunt,
  art: TreasureHuntDynamicResourceProvider,
}) {}
