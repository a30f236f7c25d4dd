export { usePosterActions } from './usePosterActions';
