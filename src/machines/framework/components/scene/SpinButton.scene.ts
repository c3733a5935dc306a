import { button } from '#engine/scene/contract';

/** A machine spreads it into the scene that has a spin button of its own. */
export const spinButtonNodes = { spin_button: button('enable', 'disable').with({ label: 'SPIN', tint: 'go' }) };
