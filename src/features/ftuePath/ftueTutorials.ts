export { FTUEController } from '#app/ftue/intro/FTUEController';
export { FtuePathWalkthroughLauncher } from '#app/ftue/walkthrough/FtuePathWalkthroughLauncher';
