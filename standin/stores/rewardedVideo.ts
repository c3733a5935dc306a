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
    'font:bold 18px PageFont,sans-serif;text-align:center;padding:20px 28px;border:4px solid #ffc247;border-radius:26px;background:linear-gradient(#6230b8,#2c1666);color:#fff';
  dialog.innerHTML = `<form method="dialog">
    <div style="padding:14px;border-radius:14px;background:radial-gradient(#ffe27a,#ff8a3c 45%,#d6418f)">
      <div id="wheel" style="width:96px;height:96px;margin:auto;border:6px solid #fff;border-radius:50%;background:repeating-conic-gradient(#6230b8 0 30deg,#4fb4ff 0 60deg,#3fb52e 0 90deg)"></div></div>
    <p style="margin:14px 0 4px;font-size:24px">Big wheels, big wins!</p><p style="margin:0;color:#ffc247">Watch to the end for a free spin of the wheel!</p>
    <div style="height:14px;margin:14px 0;border-radius:7px;background:#141026;overflow:hidden"><div id="played" style="height:100%;background:#ffc247;transform-origin:left"></div></div>
    <button style="font:inherit;min-width:140px;min-height:44px;border:0;border-radius:12px;color:#fff;background:linear-gradient(#7d55e6,#4d2aad);cursor:pointer">Skip</button></form>`;
  document.body.append(dialog);
  dialog.showModal();
  dialog.querySelector('#played')!.animate({ transform: ['scaleX(0)', 'scaleX(1)'] }, 3000);
  dialog.querySelector('#wheel')!.animate({ transform: ['rotate(0)', 'rotate(2turn)'] }, 3000);
  dialog.addEventListener('close', skip);
  return () => dialog.remove();
}

export const rewardedVideoScript = `window.rewardedVideo = (${rewardedVideo.toString()})(${openInDialog.toString()});`;
