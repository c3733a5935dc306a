/** Tells others how far the loading has come, from 0 to 1. */
export class LoginLoader {
  getProgressValue = () => 0;
}
