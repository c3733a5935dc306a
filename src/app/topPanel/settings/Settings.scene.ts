import {
  button,
  checkBox,
  column,
  label,
  layout,
  layoutElement,
  type NodeContracts,
  row,
  scene,
  sprite,
  text,
} from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';

const width = 700;

// What a platform lacks is hidden, and the layouts close the gaps.
const item = <const N extends NodeContracts>(itemWidth: number, nodes: N) =>
  layoutElement({ size: [itemWidth, 52], flow: 'row' }).containing(nodes);
const line = (gap: number) => layout({ size: [width - 32, 52], align: 'center', gap });
const option = (words: string) => checkBox().with({ label: words, size: ['fill', 48], fontSize: 17 });
const action = (words: string, tint: 'raised' | 'go' = 'raised') =>
  button().with({ label: words, tint, size: ['fill', 50], fontSize: 17 });

export const settingsPopup = scene({
  path: 'Popups/General/Settings.object',
  root: 'popup',
  title: '',
  flow: 'column',
  padding: [32, 26],
  headroom: 16,
  at: [0, 18],
  nodes: {
    title: sprite({ words: 'Settings' }, { size: [440, 76], pin: 'top', at: [0, -36] }),
    sign: thing('gear', 92),
    game: column(
      { look: 'panel', padding: 0, size: [width, 76] },
      {
        options: line(22).containing({
          soundsItem: item(113, { soundBtn: option('Sounds') }),
          fullScreenItem: item(150, { fullScreenBtn: option('Full screen') }),
          notificationsItem: item(165, { notificationsBtn: option('Notifications') }),
          personalAdsItem: item(165, { personalAdsBtn: option('Personal ads') }),
        }),
      },
    ),
    account: column(
      { look: 'panel', padding: 0, size: [width, 136] },
      {
        accountLines: layout({ flow: 'column', size: [width - 32, 124], align: 'center' }).containing({
          playerItem: item(width - 48, {
            player: column(
              { size: ['fill', 'fit'], gap: 2, align: 'left' },
              {
                number: row(
                  { gap: 4 },
                  {
                    caption: label('Player ID', { size: [100, 26], color: 'quiet', align: 'left' }),
                    userIdText: text('0', { size: [390, 26], align: 'left' }),
                  },
                ),
                accountText: text('Guest', { size: [494, 22], fontSize: 15, color: 'quiet', align: 'left' }),
              },
            ),
            copyUserIdBtn: action('Copy ID').with({ size: [130, 50] }),
          }),
          connectionsItem: item(width - 32, {
            connections: line(8).containing({
              facebookItem: item(132, { facebookBtn: action('Facebook') }),
              weavepassItem: item(132, { weavepassBtn: action('Weavepass') }),
              appleItem: item(132, { appleBtn: action('Apple') }),
              googleItem: item(132, { googleBtn: action('Google') }),
            }),
          }),
        }),
      },
    ),
    actions: line(8).containing({
      storageItem: item(164, { freeUpStorageInfoBtn: action('Free up storage') }),
      deleteAccountItem: item(164, { deleteAccountBtn: action('Delete account') }),
      logoutItem: item(116, { logoutBtn: action('Log out') }),
      doneItem: item(160, { doneBtn: action('Done', 'go') }),
    }),
    closeBtn: button(),
  },
});
