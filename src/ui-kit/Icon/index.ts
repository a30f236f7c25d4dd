export { EndArrow } from './EndArrow';
export { Icon } from './Icon';
