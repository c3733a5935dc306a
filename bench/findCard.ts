import type { openClient } from '#test/browser';

type Client = Pick<Awaited<ReturnType<typeof openClient>>, 'call' | 'idle' | 'page' | 'press'>;
type Card = readonly [control: string, node: string, choice: { readonly withText: string }];

/** A card can be pressed a moment after its page has come. */
async function isInSightAsync({ call, page }: Client, card: Card) {
  for (let looks = 0; looks < 10; looks++) {
    if ('value' in (await call('pointOf', ...card))) return true;
    await page.waitForTimeout(300);
  }
  return false;
}

/** Turns the pages of the lobby to a machine's card. It must be on the shown page or behind it. */
export async function findCardAsync(client: Client, machine: string): Promise<Card> {
  const card: Card = ['LobbySlotIconBase', 'iconBtn', { withText: machine }];
  await client.idle();
  while (!(await isInSightAsync(client, card))) {
    await client.press('Paginator', 'nextBtn');
    await client.page.waitForTimeout(1000);
  }
  return card;
}
