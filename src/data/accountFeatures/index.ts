export {
  type AccountFeatures,
  earnConsentQuery,
  futuresAccountQuery,
  reloadAccountFeatures,
  useAccountFeatures,
  useFreshAccountFeatures,
} from './accountFeatures';
