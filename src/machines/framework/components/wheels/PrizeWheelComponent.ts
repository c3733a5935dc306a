import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { ContainerNode } from '#engine/nodes/ContainerNode';
import { ControlNode } from '#engine/nodes/ControlNode';
import { TextRendererNode } from '#engine/nodes/text/TextRendererNode';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import { PrizeType, type WheelPrize } from '#framework/api/slots/prizeRecords';
import type { SpinResponse } from '../../core/answers/SpinResponse';
import { SlotComponentBase } from '../../core/components/SlotComponentBase';
import { SpinResponseFeatureExtensions } from '../../net/features/SpinResponseFeatureExtensions';
import { UntoldWin } from '../../wins/spins/UntoldWin';
import { WinMessageComponent } from '../../wins/spins/WinMessageComponent';
import { pivotOnMiddle } from '../bonus/flights';
import { JackpotTiers } from '../jackpots/JackpotPanelDataProvider';
import { requiredNode } from '../requiredNode';
import { Wheel } from './Wheel';
import { WheelSpinConfig, WheelSpinPhaseBuilder } from './wheelPhases';
import { ISectorChangedHandler, WheelUtils } from './wheelRecords';

/** Writes the texts on the disc of `wheelFace` below the node, and returns the wheel that turns it. */
export function wheelWithTexts(
  face: ContainerNode,
  texts: readonly string[],
  phases?: ConstructorParameters<typeof Wheel>[2],
) {
  const disc = requiredNode(face, ContainerNode, 'wheel_disc');
  const sectors = WheelUtils.createSectors(texts);
  for (const { index, content, segment } of sectors) {
    const sector = requiredNode(disc, ContainerNode, `wheel_sector_${index}`);
    pivotOnMiddle(sector);
    sector.transformModel.angle = -90 - segment.medianAngle;
    requiredNode(sector, TextRendererNode, 'sector_txt').text = content;
  }
  return new Wheel(disc, sectors, phases);
}

/** Shows the wheel of an answer over the reels, and stops it on the prize that the server has chosen. */
export class PrizeWheelComponent extends SlotComponentBase {
  private readonly config = inject(WheelSpinConfig);
  private readonly phaseBuilder = inject(WheelSpinPhaseBuilder);
  private readonly jackpots = inject(JackpotTiers);
  private readonly untold = inject(UntoldWin);
  private readonly sectorChangedHandler = inject.optional(ISectorChangedHandler);

  async run(token: CancellationToken) {
    const prizes = SpinResponseFeatureExtensions.getWheelFeature(this.currentResponse);
    const won = prizes.findIndex((prize) => prize.won);
    if (won < 0) return;
    const node = requiredNode(this.machineEnvironment.gameScene, ControlNode, 'prize_wheel');
    const wheel = wheelWithTexts(
      node,
      prizes.map((prize) => this.textOf(prize)),
      this.phaseBuilder.build(this.config),
    );
    const tick = node.bfSearch('wheel_tick')?.extractSound();
    const handler = this.sectorChangedHandler;
    wheel.sectorChanged.add((sector) => (handler ? handler.onSectorChanged(sector) : tick?.play()), this);
    requiredNode(node, TextRendererNode, 'wheel_win_txt').text = wheel.sectors[won]!.content;
    try {
      await node.postStateMachineEventAsync('show', token);
      await wheel.spinAsync(won, token);
      await node.postStateMachineEventAsync('win', token);
    } finally {
      if (!token.isCancellationRequested) {
        node.postStateMachineEvent('default');
        this.machineEnvironment.eventAggregator.sendMessage(this.untold.messageFor(this.currentResponse));
      }
    }
  }

  protected textOf({ type, value, mystery }: WheelPrize) {
    if (mystery) return '?';
    if (type === PrizeType.FREE_SPINS) return `${value} SPINS`;
    if (type === PrizeType.MULTIPLIER) return `x${value}`;
    if (type === PrizeType.JACKPOT) return (this.jackpots.names[value] ?? 'jackpot').toUpperCase();
    return TypeExtensions.toShortenedStringFloat(value, 6);
  }
}

/** Holds back the win of a spin with a wheel, which would give its prize away. */
export class WheelWinMessageComponent extends WinMessageComponent {
  protected override isSilent(response: SpinResponse) {
    return SpinResponseFeatureExtensions.getWheelFeature(response).some(({ won }) => won);
  }
}

/** Goes with `PrizeWheelComponent`, which tells the win when its wheel has stopped. */
export class PrizeWheelModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(WheelWinMessageComponent).as(WinMessageComponent);
  }
}
