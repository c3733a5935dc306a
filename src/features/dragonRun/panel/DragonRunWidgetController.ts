import { BoardGameType } from '#framework/enums/BoardGameType';
import { FeatureType } from '#framework/enums/FeatureType';
import { barGameWidget } from '../../common/sidebar/games/barGameWidget';
import { DragonRunDynamicResourceProvider } from '../dragonRunServices';

export class DragonRunWidgetController extends barGameWidget({
  game: BoardGameType.DragonRun,
  feature: FeatureType.DragonRun,
  art: DragonRunDynamicResourceProvider,
}) {}
