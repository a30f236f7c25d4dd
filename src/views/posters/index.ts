export { type Invitation, PosterSender } from './PosterSender';
export { PosterSheet } from './PosterSheet';
export { posterGrounds } from './posterGrounds';
export { usePosterActions } from './usePosterActions';
