export {
  type AccountFeatures,
  askForEarnConsent,
  markEarnAgreed,
  reloadAccountFeatures,
  useAccountFeatures,
} from './accountFeatures';
