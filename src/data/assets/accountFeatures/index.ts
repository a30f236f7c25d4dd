export {
  checkEarnConsent,
  fetchEarnConsent,
  markEarnAgreed,
  reloadAccountFeatures,
  useAccountFeatures,
} from './accountFeatures';
