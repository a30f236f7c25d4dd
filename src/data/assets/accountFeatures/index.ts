export {
  type AccountFeatures,
  reloadAccountFeatures,
  useAccountFeatures,
} from './accountFeatures';
