import { UiController } from '#app/ui/controllers/UiController';
import { inject } from '#core/di/inject';
import { IPlainIconFactory, injectIconBuilder } from '../../common/rewards/icons/iconKinds';
import { placeInRow } from '../../common/rewards/icons/placeInRow';
import { MazeDoorState } from '../MazeApi';
import { IMazeCloneControlFactory } from '../mazeClones';
import type { MazeDoorStateVo, MazeGameState, MazeMilestoneVo } from '../mazeModels';
import {
  doorControls,
  type MazeDoorUiControl,
  type MazeRoomSceneUiControl,
  MazeUpgradedPrizeParticlesUiControl,
} from './mazeRoomControls';

/** The player has pressed a closed door. */
export class DoorPickedEvent {
  constructor(readonly position: number) {}
}

/** Shows the keys, and what the next milestone pays. */
export class MazeTopPanelController extends UiController {
  private readonly icons = injectIconBuilder(IPlainIconFactory);
  private readonly mazeCloneControlFactory = inject(IMazeCloneControlFactory);

  constructor(private readonly view: MazeRoomSceneUiControl) {
    super();
  }

  updateExtraKeys(amount: number) {
    this.view.setKeys(amount);
  }

  async showGoalAsync({ gameProgress }: MazeGameState) {
    const { milestoneHolder } = this.view.nodes;
    const milestone = gameProgress?.currentMilestone;
    milestoneHolder.removeAllChildren();
    if (!milestone) return;
    this.view.setGoal(milestone.roomNumber);
    await this.icons.buildIconsAsync(milestoneHolder, milestone.rewards);
  }

  /** Sparkles fall on the raised prize. */
  async upgradeMilestoneAsync({ rewards }: MazeMilestoneVo, _isLastMilestone: boolean) {
    const { milestoneHolder } = this.view.nodes;
    const place = { parent: milestoneHolder, token: this.disposeToken };
    milestoneHolder.removeAllChildren();
    await this.icons.buildIconsAsync(milestoneHolder, rewards);
    using particles = await this.mazeCloneControlFactory.createAndInitializeAsync(
      MazeUpgradedPrizeParticlesUiControl,
      place,
    );
    await particles.particlesHolderEnd_Sparkle_Async(this.stopToken);
  }
}

/** Between the doors, by their number. */
const gaps: Readonly<Record<number, number>> = { 3: 56, 4: 32 };

/** The doors of the current room. */
export class MazeDoorsController extends UiController {
  private readonly mazeCloneControlFactory = inject(IMazeCloneControlFactory);
  private readonly icons = injectIconBuilder(IPlainIconFactory);
  private doors: MazeDoorUiControl[] = [];

  constructor(private readonly view: MazeRoomSceneUiControl) {
    super();
  }

  /** The doors of a room that is not shown yet. */
  async createDoorsAsync({ gameProgress, doorStates }: MazeGameState) {
    const type = doorControls[((gameProgress?.roomNumber ?? 1) - 1) % doorControls.length]!;
    const token = this.disposeToken;
    const doors: MazeDoorUiControl[] = [];
    // One after the other, so that they are made in the order in which they stand.
    for (const [index] of doorStates.entries()) {
      doors.push(await this.mazeCloneControlFactory.createAndInitializeAsync(type, { token }, index + 1));
    }
    return doors;
  }

  showDoors({ doorStates }: MazeGameState, doors: MazeDoorUiControl[]) {
    for (const door of this.doors) door.dispose();
    this.doors = doors;
    for (const [index, door] of this.doors.entries()) {
      const { position, state, rewards } = doorStates[index]!;
      door.position = position;
      door.setState(state);
      // What was behind the doors of an earlier visit has been taken.
      if (state === MazeDoorState.Coins && rewards.isEmpty) door.nodes.rewards.postStateMachineEvent('Nothing');
      door.clicked.add(() => this.dispatchBubblingEvent(new DoorPickedEvent(position)), this);
      this.runAndForget(door.atmosphereAnimation(this.disposeToken), 'Could not let the door glint');
    }
    placeInRow(this.view.nodes.doorsHolder, this.doors, gaps[this.doors.length]);
  }

  doorAt(position: number) {
    return this.doors.find((door) => door.position === position);
  }

  /** Answers a press at once, before the server has. */
  rattle(position: number) {
    this.doorAt(position)?.doorStates_Pressed();
  }

  async openDoorAsync({ position, state, rewards }: MazeDoorStateVo) {
    const door = this.doorAt(position);
    if (!door) return;
    if (state !== MazeDoorState.NextRoom) await this.icons.buildIconsAsync(door.nodes.doorPrizeHolder, rewards);
    await door.openAsync(state, this.stopToken);
  }
}
