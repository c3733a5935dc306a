export class ReferredUserModel {
  constructor(
    readonly referredUserCount = 0,
    readonly username?: string,
    readonly rewards?: unknown,
  ) {}
}
