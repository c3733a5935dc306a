import { BoardGameType } from '#framework/enums/BoardGameType';
import { FeatureType } from '#framework/enums/FeatureType';
import { barGameWidget } from '../../common/sidebar/games/barGameWidget';
import { IMazeDynamicResourceProvider } from '../mazeServices';

export class MazeWidgetController extends barGameWidget({
  game: BoardGameType.Maze,
  feature: FeatureType.Maze,
  art: IMazeDynamicResourceProvider,
}) {}
