export { homeIndexQuery, recommendedPairs } from './homeIndex';
