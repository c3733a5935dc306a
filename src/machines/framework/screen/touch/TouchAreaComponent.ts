import { CheatNameEvent, CheatReelEvent, SpinRequestMessage } from '#app/stages/slot/machineMessages';
import { listens, on } from '#core/bus/handles';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import { ContainerNode } from '#engine/nodes/ContainerNode';
import { EnvironmentComponentBase } from '../../core/components/SlotComponentBase';
import { SlotCheatSynchronizer } from '../cheats/SlotCheatSynchronizer';
import { FooterEventsSpinPressed } from '../footer/footerMessages';
import { ITouchAreaPlaceholderTemplateProvider } from './placeholderTemplateProviders';
import { ITouchAreaFactory } from './touchAreaFactories';
import { ITouchAreaProvider } from './TouchAreaHolder';

/** Lays the touch area over the reels, and takes the cheats that the developer tools send. */
export class TouchAreaComponent extends EnvironmentComponentBase {
  private readonly factory = inject(ITouchAreaFactory);
  private readonly provider = inject(ITouchAreaProvider);
  private readonly placeholder = inject(ITouchAreaPlaceholderTemplateProvider);
  private readonly cheats = inject(SlotCheatSynchronizer);
  private readonly bus = inject(IEventAggregator);
  private readonly listening = listens(
    this,
    on(CheatNameEvent, ({ cheatName }) => this.cheats.setCheat(cheatName)),
    on(CheatReelEvent, ({ reelId }) => this.cheats.processAsync(reelId)),
    on(SpinRequestMessage, () => this.bus.sendMessage(new FooterEventsSpinPressed())),
  );

  override processEnvironment() {
    const area = this.factory.getCheatArea();
    const { slotScene } = this.machineEnvironment;
    const holder = slotScene.bfSearchAs(ContainerNode, this.placeholder.getTemplate().replace('{0}', '0')) ?? slotScene;
    if (area.boundingRect.isEmpty) area.boundingRect = holder.boundingRect;
    holder.addChild(area);
    area.reelTouched.add((reel) => this.cheats.processAsync(reel), this);
    this.provider.setArea(area);
  }
}
