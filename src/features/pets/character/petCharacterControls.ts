import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { AbstractNode } from '#engine/nodes/AbstractNode';
import { PetMood } from '#framework/api/pets/petRecords';
import { PetAccessoryNode, PetAccessoryVisibility } from './PetAccessoryVisibility';
import { petCharacter, petFeedButton, petLevel, petWalkthroughCharacter, petWashMeOverlay } from './PetCharacter.scene';

/** The drawn pet, in whatever scene it stands. */
export abstract class PetCharacterLevelUiControl extends SceneUiControlBase {
  /** Ends with the mood's animation. */
  abstract setMoodStateAsync(mood: PetMood, token?: CancellationToken): Promise<void>;
  /** What the pet can wear in this scene. */
  readonly accessories: PetAccessoryVisibility = new PetAccessoryVisibility(new Map());
}

/** The nodes by the id in their names. Nothing is worn at first. */
function accessoryNodesIn(nodes: object): Map<number, PetAccessoryNode[]> {
  const found = new Map<number, PetAccessoryNode[]>();
  for (const [name, node] of Object.entries(nodes)) {
    const id = Number(/^accessory(\d+)/.exec(name)?.[1]);
    if (id) found.set(id, [...(found.get(id) ?? []), new PetAccessoryNode(node as AbstractNode)]);
  }
  return found;
}

export class PetLevelUiControl extends ui(PetCharacterLevelUiControl, petLevel) {
  override readonly accessories = new PetAccessoryVisibility(accessoryNodesIn(this.nodes));

  async setMoodStateAsync(mood: PetMood, token?: CancellationToken) {
    await this.nodes.moodStates.postStateMachineEventAsync(PetMood[mood] as keyof typeof PetMood, token);
  }
}

/** The states of the walkthrough's pet. */
const characterStates = {
  [PetMood.Regular]: 'IDLE_REPEAT',
  [PetMood.Happy]: 'HAPPY',
  [PetMood.Hungry]: 'SLEEP_IDLE_REPEAT',
} as const;

export class PetWalkthroughCharacterUiControl extends ui(PetCharacterLevelUiControl, petWalkthroughCharacter) {
  readonly feedStateDuration = petWalkthroughCharacter.nodes.petSpineRoot.states.FEED;
  readonly happyStateDuration = petWalkthroughCharacter.nodes.petSpineRoot.states.HAPPY;

  // The egg.
  showWalkthroughIntro() {
    this.petSpineRoot_DEFAULT();
  }

  petSpineRoot_BornAsync(token?: CancellationToken) {
    return this.petSpineRoot_BORN_Async(token);
  }

  pet0_BornState() {
    this.petSpineRoot_DEFAULT();
  }

  crackEggAsync(token?: CancellationToken) {
    return this.petSpineRoot_CRACK_Async(token);
  }

  crackEgg() {
    this.petSpineRoot_CRACKED();
  }

  /** Ends when the pet has left the egg. */
  outOfEgg(token?: CancellationToken) {
    return this.petSpineRoot_OUT_Async(token);
  }

  getCharacterState(mood: PetMood) {
    const isAsleep = this.nodes.petSpineRoot.isInState('SLEEP_IDLE_REPEAT');
    if (mood === PetMood.Feed) return isAsleep ? 'SLEEP_2_FEED' : 'FEED';
    return characterStates[mood as keyof typeof characterStates] ?? 'DEFAULT';
  }

  async setMoodStateAsync(mood: PetMood, token?: CancellationToken) {
    await this.nodes.petSpineRoot.postStateMachineEventAsync(this.getCharacterState(mood), token);
  }
}

/** Leaves room for a hat between the pet and the bar above it. */
export function placePet({ transformModel }: AbstractNode) {
  transformModel.setScale(0.85);
  transformModel.setPosition(22, 48);
}

export class PetWashMeOverlayUiControl extends ui(SceneUiControlBase, petWashMeOverlay) {}

export class PetCharacterUiControl extends ui(SceneUiControlBase, petCharacter, { petClicked: 'petArea' }) {
  addWashMeOverlay(overlay: PetWashMeOverlayUiControl) {
    placePet(overlay.rootNode);
    this.nodes.washMeHolder.addChild(overlay.rootNode);
  }

  removeWashMeOverlay() {
    this.nodes.washMeHolder.removeAllChildren();
  }
}

const nameLength = 9;

export class PetFeedButtonUiControl extends ui(SceneUiControlBase, petFeedButton, {
  feedClicked: 'feedBtn',
  buyClicked: 'buyBtn',
  editNameClicked: 'editNameBtn',
}) {
  override initializeComponents() {
    this.nodes.petNameText.editableText.maxLength = nameLength;
  }

  get name(): string {
    return this.nodes.petNameText.editableText.visualText;
  }

  set name(name: string) {
    const { editableText } = this.nodes.petNameText;
    editableText.watermark = '';
    editableText.text = name;
  }

  proposeName(name: string) {
    this.nodes.petNameText.editableText.propose(name);
  }

  setTreatAmounts(treats: number) {
    this.nodes.treatsText.text = String(treats);
  }
}
