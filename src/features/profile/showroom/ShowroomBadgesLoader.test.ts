import { expect, test } from 'vitest';
import { CancellationTokenSource } from '#core/tasks/CancellationToken';
import { BadgeInfo } from './badgeRecords';
import { ShowroomBadgesLoader } from './ShowroomBadgesLoader';
import type { ShowroomScreenFactory } from './ShowroomScreenFactory';

test('special badges that have loaded when the request is cancelled are disposed', async () => {
  const source = new CancellationTokenSource();
  const disposed: number[] = [];
  const factory = {
    async loadSpecialBadgeFromServerAsync({ id }: BadgeInfo) {
      if (id === 3) source.cancel();
      return { dispose: () => disposed.push(id) };
    },
  };
  const loader = new ShowroomBadgesLoader(Promise.resolve(undefined), factory as unknown as ShowroomScreenFactory);
  const badges = [1, 2, 3, 4, 5].map((id) => new BadgeInfo(id, undefined, undefined));
  expect(await loader.loadSpecialBadgesInSetAsync(badges, source.token)).toBeUndefined();
  expect(disposed).toEqual([1, 2, 3]);
});
