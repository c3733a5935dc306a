import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { ControlNode } from '#engine/nodes/ControlNode';

/** Plays a hero's upgrade, then lets the hero idle. */
export class HeroStateAnimator<State extends string = string> {
  constructor(
    private readonly hero: ControlNode<State>,
    private readonly upgradeState: State,
    private readonly idleState: State,
  ) {}

  async setStateAsync(token?: CancellationToken): Promise<void> {
    await this.hero.postStateMachineEventAsync(this.upgradeState, token);
    await this.hero.postStateMachineEventAsync(this.idleState, token);
  }
}
