import { scene, sound } from '#engine/scene/contract';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { jackpotPanel } from '../../framework/components/jackpots/Jackpots.scene';
import { reelsBox } from '../../framework/screen/scene/Slot.scene';
import { featureChoicePopup } from '../common/bonuses/FeatureChoice.scene';
import { slot178DenominationPanel, slot178PotIcons, winEffect } from '../common/jackpots/DenominationPots.scene';
import { animReelHolder, frameGlow, rowReelHolders } from '../common/reels/RowReels.scene';
import { Slot178Constants } from '../common/reSpins/Slot178Constants';

const { MIGHTY_CASH_IDS, JACKPOT_ICON_STATES, EMPTY_ICON, PASSING_ICON, CASH_PLACEHOLDER } = Slot178Constants;
export const slot178Pots = [...JACKPOT_ICON_STATES.values()];

const usual = featureIconsScene({
  cash: [...MIGHTY_CASH_IDS, CASH_PLACEHOLDER],
  ids: [PASSING_ICON],
  empty: [EMPTY_ICON, PASSING_ICON],
});
export const slot178Icons = scene({ ...usual, nodes: { ...usual.nodes, ...slot178PotIcons } });

export const slot178Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    ...jackpotPanel(slot178Pots),
    ...rowReelHolders(4),
    ...animReelHolder(5),
    ...slot178DenominationPanel(slot178Pots),
    frame_glow: frameGlow,
    win_effect: winEffect.with({ ...reelsBox, flow: 'stack', briefly: ['x2'] }),
  },
});

export const slot178Sounds = scene({ path: 'slot/sounds.object', nodes: { cash_landing: sound(), win_x2: sound() } });

export const slot178ChooseFeatureScene = featureChoicePopup(
  { of: 'machine emblem', name: '8 free spins', words: 'Eight spins on the house' },
  { of: 'coin', name: 'Hold and spin', words: 'Six coins stay and wait for more' },
);
