export {
  askForEarnConsent,
  fetchEarnConsent,
  markEarnAgreed,
  reloadAccountFeatures,
  useAccountFeatures,
} from './accountFeatures';
