export {
  type AccountFeatures,
  earnConsentQuery,
  futuresAccountQuery,
  reloadAccountFeatures,
  useAccountFeatures,
} from './accountFeatures';
