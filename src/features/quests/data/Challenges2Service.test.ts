import { expect } from 'vitest';
import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { client, testClients } from '#test/clientRows';
import { Challenges2Service } from './Challenges2Service';
import { questState } from './Challenges2Service.standin';

class ServiceModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(Challenges2Service);
  }
}

testClients(
  [
    client(
      Challenges2Service,
      {
        getDailyAsync: [
          [],
          { quests: [{ goalType: 'Spin', required: 5 }, { status: 'Closed' }, { status: 'Closed' }] },
        ],
        getProbabilityAsync: [[], { quest: { spins: 10 } }],
        getBarAsync: [[], { round: 1, milestones: [20, 60, 120, 200].map((position) => ({ position })) }],
        claimAsync: [
          ['done'],
          { state: { triggerType: 'CLAIM' }, rewards: [{ rewardResult: 10_000 }, { rewardResult: { points: 20 } }] },
        ],
        postRegenerateQuestsAsync: [[], { secondsLeft: expect.any(Number) }],
      },
      (player) => Object.assign(player.state(questState).daily[0]!, { instanceId: 'done', status: 'Claim' }),
    ),
  ],
  new ServiceModule(),
);
