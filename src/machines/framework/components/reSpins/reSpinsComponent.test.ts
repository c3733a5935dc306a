import { expect, test } from 'vitest';
import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { machineClient } from '#test/playMachine';
import { StandardSlotBootstrapper } from '../../../vezav/common/assembly/StandardSlotBootstrapper';
import { StandardSlotModule } from '../../../vezav/common/assembly/StandardSlotModule';
import { IMultiEngineSlotParams } from '../../core/config/IMultiEngineSlotParams';
import { StandardSlotParams } from '../../core/config/StandardSlotParams';
import {
  MultiEngineReelEngineComponent,
  ReelEngineComponentBase,
} from '../../reels/components/ReelEngineComponentBase';
import { ISlotModeSwitchConfig, ISlotSwitcher } from '../../reels/modes/slotSwitchers';
import { RespinSlotSwitcherBase } from '../switchers/RespinSlotSwitcherBase';
import { SwitcherInitComponent } from '../switchers/SwitcherInitComponent';
import { MultiEngineRespinsAnimationComponent } from './MultiEngineRespinsAnimationComponent';
import { ReSpinsComponentModule } from './reSpinsModules';

const steps: string[] = [];

/** Notes each step with the engines that are in sight when it begins. */
class NotedReSpins extends MultiEngineRespinsAnimationComponent {
  protected override startRespinsAsync = this.noted('start', super.startRespinsAsync);
  protected override retriggerRespinsAsync = this.noted('retrigger', super.retriggerRespinsAsync);
  protected override stopRespinsAsync = this.noted('stop', super.stopRespinsAsync);
  protected override respinsRecoveryAnimation = this.noted('recover', super.respinsRecoveryAnimation);

  private noted<A extends unknown[], R>(name: string, step: (...values: A) => R) {
    return (...values: A) => {
      const shown = this.machineEnvironment.reelEngines.flatMap(({ active }, index) => (active ? [index] : []));
      steps.push(`${name} ${this.currentResponse.reSpinCount} on ${shown.join()}`);
      return step.apply(this, values);
    };
  }
}

const params = new StandardSlotParams();
Object.assign(params.resourceConvention, { iconsHolderName: 'icons0', animIconHolderName: 'anim_icons0' });

class TwoEnginesModule extends StandardSlotModule {
  protected override registerSlotSpecificModule(builder: ContainerBuilder) {
    builder.register(IMultiEngineSlotParams, () => ({ params: [params, params] }));
    builder.registerType(MultiEngineReelEngineComponent).as(ReelEngineComponentBase);
    builder.registerType(RespinSlotSwitcherBase).as(ISlotSwitcher);
    builder.register(ISlotModeSwitchConfig, () => ({ regularSlotMode: 0, freeSpinSlotMode: 0, respinSlotMode: 1 }));
    builder.registerModule(new ReSpinsComponentModule(NotedReSpins));
  }
}
class TwoEnginesBootstrapper extends StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.bootstrapper.addComponent(SwitcherInitComponent);
  }
}

test('re-spins begin, go on and end on reels of their own, also when the machine is opened in their middle', async () => {
  const client = await machineClient({ module: TwoEnginesModule, bootstrapper: TwoEnginesBootstrapper });
  await client.open();
  const end = client.load([{ reSpinCount: 2 }, { reSpinCount: 2 }, {}, { winAmount: 30 }]);
  await client.spin();
  await client.playUntil(() => client.answers() === end - 1, 'no re-spin came');
  await client.open();
  expect(steps).toEqual(['start 2 on 1', 'retrigger 2 on 1', 'recover 1 on 1', 'stop 0 on 1']);
  client.expectInOrder();
  expect(client.slot().gameEnvironment.reelEngines.map(({ active }) => active)).toEqual([true, false]);
});
