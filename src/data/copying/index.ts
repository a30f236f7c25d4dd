export { copyingQueryKey } from './recordPages';
