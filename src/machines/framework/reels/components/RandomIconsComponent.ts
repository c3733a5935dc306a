import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import { Random } from '#core/Random';
import { SlotComponentBase } from '../../core/components/SlotComponentBase';
import type { IconsRandomFunc } from '../enumerators/IIconEnumerator';

/** Gives each engine the function that picks the icons that spin past. By default it reads them from the strips. */
export class RandomIconsComponent extends SlotComponentBase {
  protected readonly random = new Random();

  override initialize() {
    for (const [index, { iconEnumerator }] of this.machineEnvironment.reelEngines.entries()) {
      iconEnumerator.randomIcon = this.getIconsRandomFunc(index);
    }
  }

  protected getIconsRandomFunc(engineIndex: number): IconsRandomFunc {
    const { iconEnumerator } = this.machineEnvironment.reelEngines[engineIndex]!;
    return (reel, position) => iconEnumerator.getStripIcon(reel, position);
  }
}

export interface IRespinHelper {
  isRespinEngine(engineIndex: number): boolean;
}
export const IRespinHelper = service<IRespinHelper>('IRespinHelper');

export class RespinRandomIconsComponent extends RandomIconsComponent {
  private readonly respinHelper = inject(IRespinHelper);

  constructor(private readonly emptyIconId: number) {
    super();
  }

  protected override getIconsRandomFunc(engineIndex: number) {
    return this.respinHelper.isRespinEngine(engineIndex)
      ? () => this.emptyIconId
      : super.getIconsRandomFunc(engineIndex);
  }
}
