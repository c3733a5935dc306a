import { CommonCoinsAnimationController } from '../../../common/progress/coins/CommonCoinsAnimationController';

/** The coins of her wheel come from her own package. */
export class ZazoCoinsAnimationController extends CommonCoinsAnimationController {
  protected override readonly moduleFolders = ['CashbackZazo'];
}
