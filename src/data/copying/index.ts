export { copyingKey } from './recordPages';
