export {
  type AccountFeatures,
  earnConsentQuery,
  reloadAccountFeatures,
  useAccountFeatures,
  useFreshAccountFeatures,
} from './accountFeatures';
