import { DAY } from '#core/dates';
import { PetCharacterVersion, PetCharacterVersionTools } from '#framework/api/pets/petRecords';
import { FeatureType } from '#framework/enums/FeatureType';
import { PaymentType } from '#framework/enums/PaymentType';
import { SkuId } from '#framework/enums/SkuId';
import { endTutorial } from '#framework/services/tutorials/TutorialsApi.standin';
import { answers, numbersIn, type Player, playerState } from '#standin/answers';
import { keeps, playable } from '#standin/features';
import { paymentPage } from '../../common/payments/pages/PaymentPageApi.standin';
import { accessoryPictures } from '../../common/rewards/accessoryPictures';
import { petWalkthrough } from '../data/PetApi.standin';
import { PetAccessoryApi } from './PetAccessoryApi';

const accessories = Object.keys(accessoryPictures).length;
/** For sale for one day, and for half of what it is worth. */
const special = 12;
const price = (id: number) => 0.99 + (id % 4);
const worth = (id: number) => price(id) + (id === special ? 1 : 0);

export const wardrobes = playerState('petWardrobe', (player) => ({
  owned: [2, 5],
  worn: [] as number[],
  specialEnd: player.now + DAY,
}));
const idsOf = (player: Player) => {
  const { owned, specialEnd } = player.state(wardrobes);
  const all = Array.from({ length: accessories }, (_none, index) => index + 1);
  return all.filter((id) => id !== special || owned.includes(id) || specialEnd > player.now);
};
const forSale = (player: Player) => idsOf(player).filter((id) => !player.state(wardrobes).owned.includes(id));
const describe = (player: Player, id: number) => {
  const { owned, worn, specialEnd } = player.state(wardrobes);
  const rewarded = owned.includes(id);
  const endDate = id === special && !rewarded ? specialEnd : undefined;
  return { accessoryId: id, rewarded, isEquipped: worn.includes(id), type: 'Regular', endDate };
};

export default [
  answers(PetAccessoryApi, {
    getAllAccessoriesAsync: (_fields, player) => [
      // What the pets of the valley have taken with them.
      ...(['One', 'Two'] as const).map((accessorySetVersion, index) => ({
        accessorySetId: `valley ${index}`,
        accessorySetVersion,
        accessories: [{ accessoryId: 6 + 3 * index, rewarded: true }],
      })),
      {
        accessorySetId: '1',
        accessorySetVersion: PetCharacterVersionTools.toString(PetCharacterVersion.Three),
        accessories: idsOf(player).map((id) => describe(player, id)),
      },
    ],
    getPetAccessoriesAsync: (_fields, player) => player.state(wardrobes).owned.map((id) => describe(player, id)),
    setEquippedAccessoriesAsync: ({ ids }, player) => {
      const wardrobe = player.state(wardrobes);
      wardrobe.worn = numbersIn(ids).filter((id) => wardrobe.owned.includes(id));
    },
  }),
  keeps(SkuId.PetAccessory, (player, data) => {
    const { accessoryId = 0 } = data as { accessoryId?: number };
    const wardrobe = player.state(wardrobes);
    if (!wardrobe.owned.includes(accessoryId)) wardrobe.owned.push(accessoryId);
    return accessoryId;
  }),
  paymentPage(
    { sells: PaymentType.PetAccessory },
    (player) =>
      forSale(player).map((accessoryId) => [
        price(accessoryId),
        { skuId: SkuId.PetAccessory, skuData: { accessoryId, featureId: 'pet' } as object },
      ]),
    {},
    (player) => forSale(player).map((accessoryId) => ({ oldCost: worth(accessoryId) })),
  ),
  playable({
    name: 'Pet store',
    level: 10,
    where: 'The top hat beside the pet, whose page the dog in the bottom panel of the lobby opens.',
    way: [
      'PetTabButton.tabBtn',
      'PetAccessory.storeBtn',
      { press: 'PetStoreItem.itemBtn', index: 0 },
      'PetStorePage.buyBtn',
      'PetPurchasePopup.buyBtn',
      'PurchaseSuccessfulPopup.collectBtn',
      'PetStorePage.dressingRoomBtn',
      { press: 'PetStoreItem.itemBtn', index: 0 },
      'PetStorePage.doneBtn',
    ],
    needs: ['Pet'],
    switches: [FeatureType.PetAccessory, FeatureType.PetAccessoryPaymentPage, FeatureType.PetStoreCta],
    show: (player) => endTutorial(player, petWalkthrough),
  }),
];
