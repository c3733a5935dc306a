import { answers } from '#standin/answers';
import { HatchingGiftsApi } from './HatchingGiftsApi';

export default answers(HatchingGiftsApi, { refreshStateAsync: () => ({ gifts: [] }) });
