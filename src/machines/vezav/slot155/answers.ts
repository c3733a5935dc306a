import * as kit from '../../kit';
import { slot155Icons as icons } from './icons';
import { JACKPOT_STICKY_ICONS_IDS } from './Slot155Helper';

/** All else gives way to petals in the re-spins. */
export const slot155StickyIcons: readonly number[] = [...icons.roses, ...JACKPOT_STICKY_ICONS_IDS];

/** Corrects the answers of re-spins, in which the server fills the reels with ordinary icons. */
export class Slot155NetApiProviderHelper {
  /** The re-spins of the answer before. */
  previousRespinsCount = 0;

  replaceIcons(viewReels: kit.ReelIcons): kit.ReelIcons {
    return viewReels.map((reel) => reel.map((icon) => (slot155StickyIcons.includes(icon) ? icon : icons.petal)));
  }
}

export class Slot155SpinResponseConverter extends kit.DefaultSpinResponseConverter {
  constructor(private readonly helper: Slot155NetApiProviderHelper) {
    super();
  }

  /** The answer that wins the re-spins still shows, and pays, ordinary icons. */
  override convertObject(source: kit.SpinResponseDto) {
    const answer = super.convertObject(source);
    if (this.helper.previousRespinsCount) answer.viewReels = this.helper.replaceIcons(answer.viewReels);
    this.helper.previousRespinsCount = answer.reSpinCount;
    return answer;
  }
}

/** A machine that opens in the middle of re-spins goes on with them. */
export class Slot155StartGameResponseConverter extends kit.DefaultStartGameResponseConverter {
  constructor(private readonly helper: Slot155NetApiProviderHelper) {
    super();
  }

  override convertObject(source: kit.StartGameResponseDto) {
    const answer = super.convertObject(source);
    this.helper.previousRespinsCount = answer.spinResponse?.reSpinCount ?? 0;
    return answer;
  }
}

export class Slot155ProviderFactory extends kit.ProviderFactory {
  constructor() {
    super();
    const helper = new Slot155NetApiProviderHelper();
    this.register(kit.SpinResponseDto, kit.SpinResponse, new Slot155SpinResponseConverter(helper));
    this.register(kit.StartGameResponseDto, kit.StartGameResponse, new Slot155StartGameResponseConverter(helper));
    this.register(kit.ScatterResponseDto, kit.ScatterResponse, new kit.ScatterGameResponseProvider());
  }
}
