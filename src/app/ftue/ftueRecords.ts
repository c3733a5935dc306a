/** One mission of the first-time path. */
export class UserMission<Status = unknown, Progress = unknown> {
  constructor(
    /** The amount to reach. */
    public target = 0,
    public status?: Status,
    public description?: string,
    /** The target is a level of the player. */
    public isLevelMission = false,
    public pathProgress?: Progress,
  ) {}
}

export class FtuePathStartArgs<UserState = unknown> {
  constructor(
    /** The path opens with its walkthrough. */
    public startWalkthrough = false,
    public userState?: UserState,
  ) {}
}
