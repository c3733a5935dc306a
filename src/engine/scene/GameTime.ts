/** The time of the current frame, in milliseconds. One object serves for the life of the game. */
export class GameTime {
  /** The number of the frame, from 1. */
  frameId = 0;
  elapsedTime = 0;
  totalTime = 0;
}
