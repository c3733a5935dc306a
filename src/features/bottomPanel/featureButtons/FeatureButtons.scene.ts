import { tabButtonScene } from '../../common/bottomPanel/TabButton.scene';
import { passTabButtonScene } from '../../common/quests/PassButton.scene';

const icon = (folder: string, of: string, words: string) =>
  tabButtonScene(`UserCenterTabButtons/${folder}/icon.object`, of, words);

export const memoryBoardGameButton = icon('MemoryBoardGame', 'puzzle piece', 'Memory');
export const palaceButton = icon('Palace', 'castle', 'Palace');
export const petButton = icon('Pet', 'dog face', 'Pet');
export const missionMapButton = icon('ZuviZezoravav', 'world map', 'Mission map');
export const vurevidButton = icon('Vurevid', 'chequered flag', 'Race');
export const questCenterButton = passTabButtonScene('UserCenterTabButtons/QuestCenter/icon.object', 'scroll', 'Quests');
