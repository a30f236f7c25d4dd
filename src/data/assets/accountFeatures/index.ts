export {
  type AccountFeatures,
  futuresAccountQuery,
  reloadAccountFeatures,
  useAccountFeatures,
} from './accountFeatures';
