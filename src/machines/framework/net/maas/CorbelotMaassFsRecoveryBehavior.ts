import { resumeBehavior } from '../../core/states/customBehaviors';
import { GameStateMachineStates } from '../../core/states/GameStateMachineStates';

export class CorbelotMaassFsRecoveryBehavior extends resumeBehavior(GameStateMachineStates.FREE_SPIN_RECOVERY) {}
