import type { RewardedVideoHost } from '#features/advertisingWheel/AdvertisingService';

// These functions are also sent to the page as text, so they use nothing from outside themselves.

/** A video of three seconds. `open` shows it and returns what takes it away; it may call `skip` to end it early. */
export function rewardedVideo(open?: (skip: () => void) => () => void): RewardedVideoHost {
  return {
    show(_tranKey, signals) {
      const end = (isWatched: boolean) => {
        clearTimeout(timer);
        close?.();
        if (isWatched) signals.rewardedVideoAdRewarded.emit();
        signals.rewardedVideoAdClosed.emit();
      };
      const timer = setTimeout(() => end(true), 3000);
      const close = open?.(() => end(false));
      signals.rewardedVideoAdOpened.emit();
    },
  };
}

function openInDialog(skip: () => void) {
  const dialog = document.createElement('dialog');
  dialog.style.cssText =
    'font:16px sans-serif;text-align:center;padding:40px 56px;border:0;border-radius:16px;background:#141026;color:#fff';
  dialog.innerHTML = `<form method="dialog"><h2 style="margin:0">Test video</h2><p>Watch it to its end for a turn of the wheel.</p>
    <div style="height:12px;margin:24px 0;border-radius:6px;background:#ffc247;transform-origin:left"></div>
    <button style="font:inherit;min-width:120px;min-height:44px;border:0;border-radius:10px;color:#fff;background:#6b6488">Skip</button></form>`;
  document.body.append(dialog);
  dialog.showModal();
  dialog.querySelector('div')!.animate({ transform: ['scaleX(0)', 'scaleX(1)'] }, 3000);
  dialog.addEventListener('close', skip);
  return () => dialog.remove();
}

export const rewardedVideoScript = `window.rewardedVideo = (${rewardedVideo.toString()})(${openInDialog.toString()});`;
