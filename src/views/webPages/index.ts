export { keepWithPage } from './keepWithPage';
export { OutsidePage } from './OutsidePage';
export { VisitFrame } from './VisitFrame';
export { WebPageFrame } from './WebPageFrame';
