export { type Invitation, PosterFooter } from './PosterFooter';
export { PosterSheet } from './PosterSheet';
export { posterBackgrounds } from './posterBackgrounds';
export { usePosterActions } from './usePosterActions';
