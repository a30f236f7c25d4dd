export {
  type AccountFeatures,
  askForEarnConsent,
  reloadAccountFeatures,
  useAccountFeatures,
} from './accountFeatures';
