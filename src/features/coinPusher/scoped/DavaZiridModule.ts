import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { DavaZiridCoinPool, IDavaZiridCoinPool } from '../screen/DavaZiridCoinPool';
import { DavaZiridTimeChecker, IDavaZiridTimeChecker } from '../screen/DavaZiridTimeChecker';

/** What the open board needs for itself. */
export class DavaZiridModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(DavaZiridTimeChecker).as(IDavaZiridTimeChecker).singleInstance();
    builder.registerType(DavaZiridCoinPool).as(IDavaZiridCoinPool).singleInstance();
  }
}
