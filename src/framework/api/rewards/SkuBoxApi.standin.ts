import { answers, numbersIn } from '#standin/answers';
import { SkuBoxApi } from './SkuBoxApi';

export default answers(SkuBoxApi, {
  getBoxesInfoAsync: ({ boxIds }) => ({
    boxes: numbersIn(boxIds).map((id) => ({ id, type: 1 + (id % 3), minValue: 25_000 * (1 + (id % 3)) })),
  }),
});
