/** Says where the cheat tools read and write. */
export class CheatServiceController {
  /** The developer switch "Read cheat states from current stage". */
  useCurrentStageForReadingCheatStates = false;

  getServerPathForRead(path: string, _suffix: string): string {
    return path;
  }

  getServerPathForUpdate(path: string, suffix: string): string {
    return path + suffix;
  }
}
export { CheatServiceController as ICheatServiceController };
