import { assetPack } from '#framework/api/assets/AssetsApi.standin';
import { DynamicAssetKey } from '#framework/enums/DynamicAssetKey';

/** What the pet says, by the occasion. "{0}" is a time. */
const lines = {
  OpenMainPage: [
    'There you are! Did you bring a bone?',
    'Each spin finds me a treat. Spin on!',
    'Rub my belly when I am muddy!',
    'The big wheel at the end of my bar is the best!',
  ],
  MainPageWashMeActive: ['Bubbles everywhere! {0} to go, and I save coins all the time.'],
  MainPageGotNewAccessory: ['Do I look good in this?', 'I will never take it off again!'],
  Purchase: ['So many treats! Feed me, feed me!', 'Mmh, I can smell them!'],
  TreatsLimitReached: ['The jar is full! Come and feed me.'],
  BonusTimeLeft: ['I am clean! Come back in {0} to rub my belly.'],
};
const toasterLines = {
  ToasterWashMeReminder: ['Still {0} in the tub. I save a coin for each spin!'],
  FreeSpinsWithWashMeEnded: ['Free spins and a bath, what a day!'],
  Purchase: lines.Purchase,
  TreatsLimitReached: lines.TreatsLimitReached,
};
const itemsOf = (all: Readonly<Record<string, string[]>>) =>
  Object.entries(all).map(([triggerType, messages], index) => ({ priority: index, triggerType, messages }));

export default assetPack(DynamicAssetKey.Pet, {
  Config_BubbleChat: ['Object', { items: itemsOf(lines) }],
  Config_ToasterBubbleChat: ['Object', { items: itemsOf(toasterLines) }],
});
