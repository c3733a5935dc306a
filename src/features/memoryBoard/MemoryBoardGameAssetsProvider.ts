import { DynamicAssetKey } from '#framework/enums/DynamicAssetKey';
import { barGameArt } from '../common/barGames/art/barGameArt';

export class MemoryBoardGameAssetsProvider extends barGameArt(DynamicAssetKey.MemoryBoard) {}
export { MemoryBoardGameAssetsProvider as IMemoryBoardGameAssetsProvider };
