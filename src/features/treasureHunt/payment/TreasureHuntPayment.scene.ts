import { picksShelf } from '../../common/barGames/extraPicks/ExtraPicks.scene';

export const treasureHuntExtraWheels = picksShelf('TreasureHunt/3PP/screen.object', 'ferris wheel', 'wheels');
