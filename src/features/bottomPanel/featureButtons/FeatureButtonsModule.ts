import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import type { Class } from '#core/di/service';
import type { FeatureGate } from '#framework/assets/FeatureGate';
import {
  ITabButtonFactory,
  tabButtonFactory,
  UserCenterTabButtonType as ButtonType,
} from '../../common/bottomPanel/tabButtons';
import {
  buttonArt,
  MemoryBoardGameButtonGate,
  PalaceButtonGate,
  PetButtonGate,
  QuestCenterButtonGate,
  QuestCenterIconGate,
  TeamRaceButtonGate,
  VurevidButtonGate,
} from './buttonGates';

const load = () => import('./featureButtonControllers');
const buttons: [ButtonType, Class<FeatureGate, []>, ITabButtonFactory['loadAsync']][] = [
  [
    ButtonType.MemoryBoardGame,
    MemoryBoardGameButtonGate,
    async () => (await load()).MemoryBoardGameTabButtonController,
  ],
  [ButtonType.Palace, PalaceButtonGate, async () => (await load()).PalaceTabButtonController],
  [ButtonType.Pet, PetButtonGate, async () => (await load()).PetTabButtonController],
  [ButtonType.ZuviZezoravav, TeamRaceButtonGate, async () => (await load()).ZuviZezoravavTabButtonController],
  [ButtonType.Vurevid, VurevidButtonGate, async () => (await load()).VurevidTabButtonController],
  [ButtonType.QuestCenter, QuestCenterIconGate, async () => (await load()).QuestCenterButtonController],
];

/** The buttons of features that live in folders of their own, each ready for its feature to arrive. */
export class FeatureButtonsModule extends Module {
  load(builder: ContainerBuilder) {
    for (const type of buttonArt) builder.registerType(type).singleInstance();
    builder.registerType(QuestCenterButtonGate).singleInstance();
    for (const [type, gate, loadAsync] of buttons) {
      builder.registerType(gate).singleInstance();
      builder.registerType(tabButtonFactory(type, gate, loadAsync)).as(ITabButtonFactory);
    }
  }
}
