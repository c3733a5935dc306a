import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { ITtbCarouselBonus } from '../common/bottomPanel/carouselBonuses';
import { IPlaysTurns } from '../common/turns/UnseenTurns';
import { TtbApi } from './TtbApi';
import { TtbController } from './TtbController';
import { TtbAssetsChecker, TtbGate } from './TtbGate';

export class TimeTravelModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(TtbApi).singleInstance();
    builder.registerType(TtbAssetsChecker).singleInstance();
    builder.registerType(TtbGate).singleInstance();
    builder.registerType(TtbController).asSelf().as(IPlaysTurns).as(ITtbCarouselBonus).singleInstance();
  }
}
