import type { ReelIcons, RowIcons } from '../../../framework/core/answers/iconMatrices';
import type { StartGameResponse } from '../../../framework/core/answers/StartGameResponse';
import type { StartGameResponseDto } from '../../../framework/net/api/gameRecords';
import { DefaultStartGameResponseConverter } from '../../../framework/net/conversion/converters';

/** Opens a machine without the icons that only a spin may show. */
export abstract class HiddenIconsStartGameResponseConverter extends DefaultStartGameResponseConverter {
  override map(source: StartGameResponseDto, model: StartGameResponse) {
    super.map(source, model);
    const { spinResponse, spinedReels, initialReels } = model;
    if (spinResponse) spinResponse.viewReels = this.replaceIcons(spinResponse.viewReels);
    if (spinedReels) model.spinedReels = this.replaceIcons(spinedReels);
    // The reels must show what the answer says, so a cell gets one icon in both.
    if (initialReels) {
      model.initialReels = this.replaceIcons(initialReels, (row, reel) => spinResponse?.viewReels[reel]?.[row]);
    }
  }

  protected abstract isHidden(icon: number): boolean;
  protected abstract drawIcon(): number;

  private replaceIcons(
    lists: ReelIcons | RowIcons,
    known: (list: number, index: number) => number | undefined = () => undefined,
  ): number[][] {
    return lists.map((icons, list) =>
      icons.map((icon, index) => (this.isHidden(icon) ? (known(list, index) ?? this.drawIcon()) : icon)),
    );
  }
}
