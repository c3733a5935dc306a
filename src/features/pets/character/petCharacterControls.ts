import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { PetMood } from '#framework/api/pets/petRecords';
import { petCharacter, petLevel, petWalkthroughCharacter } from './PetCharacter.scene';

/** The drawn pet, in whatever scene it stands. */
export abstract class PetCharacterLevelUiControl extends SceneUiControlBase {
  /** Ends with the mood's animation. */
  abstract setMoodStateAsync(mood: PetMood, token?: CancellationToken): Promise<void>;
}

export class PetLevelUiControl extends ui(PetCharacterLevelUiControl, petLevel) {
  async setMoodStateAsync(mood: PetMood, token?: CancellationToken) {
    await this.nodes.moodStates.postStateMachineEventAsync(PetMood[mood] as keyof typeof PetMood, token);
  }
}

export class PetCharacterUiControl extends ui(SceneUiControlBase, petCharacter) {}

/** Those of the walkthrough's pet. */
const characterStates = {
  [PetMood.Regular]: 'IDLE_REPEAT',
  [PetMood.Happy]: 'HAPPY',
  [PetMood.Hungry]: 'SLEEP_IDLE_REPEAT',
} as const;

export class PetWalkthroughCharacterUiControl extends ui(PetCharacterLevelUiControl, petWalkthroughCharacter) {
  private isAsleep = false;

  getCharacterState(mood: PetMood) {
    if (mood === PetMood.Feed) return this.isAsleep ? 'SLEEP_2_FEED' : 'FEED';
    return characterStates[mood as keyof typeof characterStates] ?? 'DEFAULT';
  }
  async setMoodStateAsync(mood: PetMood, token?: CancellationToken) {
    const state = this.getCharacterState(mood);
    this.isAsleep = mood === PetMood.Hungry;
    await this.nodes.petSpineRoot.postStateMachineEventAsync(state, token);
  }
}
