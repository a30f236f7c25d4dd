export { DesignDots } from './DesignDots';
export { FittedPoster } from './FittedPoster';
export { type Invitation, PosterSender } from './PosterSender';
export { posterGrounds } from './posterGrounds';
export { usePosterActions } from './usePosterActions';
