import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { ArgumentNullException } from '#core/errors';
import { EmptyIntervalAction } from '#engine/scene/actions/EmptyIntervalAction';
import { RepeatInterval } from '#engine/scene/actions/repeatActions';
import { SequenceInterval } from '#engine/scene/actions/SequenceInterval';
import { ApiRequestCheat } from '#framework/enums/ApiRequestCheat';
import * as kit from '../../kit';

/** By reel, the place of its cheat in the list of cheat names. */
const cheatOfReel = [2, 1, 9, 10, 5];

export class SlotBReelCheatNameConventions extends kit.ReelCheatNameConvention {
  override getCheatForReel(reel: number) {
    return ApiRequestCheat[cheatOfReel[reel] ?? 0] ?? 'NoCheat';
  }
}

export class SlotBFooterController extends kit.SlotFooterController {
  override setFreeSpinsCount(spinsLeft: number) {
    if (this.slotFooter) this.setFreeSpinsText(String(spinsLeft));
  }

  setFreeSpinsText(text: string) {
    if (text === undefined) throw new ArgumentNullException('text');
    this.slotFooter!.freeSpinsText.text = text;
  }
}

/** The dear icons are heard before all others of their line. */
const preferredIcons = [3, 4, 5, 6];

export class SlotBIconBatchSoundAction extends kit.IconBatchSoundAction {
  constructor(...values: ConstructorParameters<typeof kit.IconBatchSoundAction>) {
    super(...values);
    const [{ engine }, { iconsBatch }, preferred] = values;
    const icons = iconsBatch.map(({ drawableIndex }) => drawableIndex);
    const inTheirOrder = [
      ...preferred.filter((icon) => icons.includes(icon)),
      ...icons.filter((icon) => !preferred.includes(icon)),
    ];
    this.sound = inTheirOrder.map((icon) => engine.iconModel.getIconSound(icon)).find((sound) => sound !== undefined);
  }
}

/** A line blinks on when its sound has ended, like a sign at night. */
export class SlotBWinLinesActionBuilder extends kit.WinLinesBlinkAnimation {
  protected override createSingleLineSoundBlinkAction(item: kit.AnimationLinesDataItem) {
    if (!item.iconsBatch.length) return new EmptyIntervalAction();
    const blink = new kit.SingleLineBlinkAction(this.win, item);
    return new SequenceInterval([super.createSingleLineSoundBlinkAction(item), new RepeatInterval(blink, 2)]);
  }

  protected override createSoundItemAction(item: kit.AnimationLinesDataItem) {
    return new SlotBIconBatchSoundAction(this.win, item, preferredIcons);
  }
}

export class SlotBRegularSpinAnimationComponent extends kit.RegularSpinComponent {
  protected override readonly linesAnimationType = SlotBWinLinesActionBuilder;
}

export class SlotBModule extends kit.StandardSlotModule {
  protected override registerConfiguration(builder: ContainerBuilder) {
    builder.registerType(SlotBReelCheatNameConventions).as(kit.IReelCheatNameConventions);
    builder.registerType(kit.FooterComponent, SlotBFooterController).as(kit.FreeSpinsFooterController);
  }

  protected override registerAnimationComponents(builder: ContainerBuilder) {
    builder.registerType(SlotBRegularSpinAnimationComponent).as(kit.RegularSpinComponent);
  }
}

export class SlotBBootstrapper extends kit.StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.bootstrapper
      .removeComponent(kit.WildActivatorComponent)
      .addComponents(kit.FreeSpinSoundSwitcher, kit.RandomWinSoundComponent);
  }
}

export const machine: kit.Machine = { module: SlotBModule, bootstrapper: SlotBBootstrapper };
