import { IJackpotMiniGameController } from '#app/stages/slot/sideControllers';
import { IJackpotController } from '#app/topPanel/jackpot/IJackpotController';
import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { IAssetsChecker } from '#framework/assets/IAssetsChecker';
import { IJackpotBetController } from '#machines/framework/screen/stage/slotFeatures';
import { JackpotMiniGameController } from './game/JackpotMiniGameController';
import { JackpotMiniGameApi } from './JackpotMiniGameApi';
import { JackpotAssetsChecker, JackpotBetController, JackpotController, JackpotGate } from './lobby/JackpotController';
import { JackpotDataProvider } from './lobby/JackpotDataProvider';
import { JackpotStickerIconsControllerHolder } from './lobby/jackpotStickers';

export class JackpotMiniGameModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(JackpotMiniGameApi).singleInstance();
    builder.registerType(JackpotDataProvider).singleInstance();
    builder.registerType(JackpotAssetsChecker).asSelf().keyed(IAssetsChecker, 'Jackpot').singleInstance();
    builder.registerType(JackpotGate).singleInstance();
    builder.registerType(JackpotStickerIconsControllerHolder).singleInstance();
    builder.registerType(JackpotController).as(IJackpotController).singleInstance().autoActivate();
    builder.registerType(JackpotBetController).as(IJackpotBetController).singleInstance();
    builder.registerType(JackpotMiniGameController).as(IJackpotMiniGameController);
  }
}
