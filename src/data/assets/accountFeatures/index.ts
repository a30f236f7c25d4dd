export {
  type AccountFeatures,
  askForEarnConsent,
  fetchEarnConsent,
  markEarnAgreed,
  reloadAccountFeatures,
  useAccountFeatures,
} from './accountFeatures';
