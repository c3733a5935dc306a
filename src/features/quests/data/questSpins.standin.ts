import { onBonusWin, onSpin } from '#standin/features';
import { countBonusWin, moveQuests } from './Challenges2Service.standin';

// They stand in a file without a `playable`, so that spins count whichever page shows the quests.
export default [onSpin(moveQuests), onBonusWin(countBonusWin)];
