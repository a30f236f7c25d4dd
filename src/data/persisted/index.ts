export { persistedQuery } from './persistedQuery';
