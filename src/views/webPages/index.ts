export { createOncePerPage } from './createOncePerPage';
export { ExternalLinkPage } from './ExternalLinkPage';
export { ThirdPartyPageFrame } from './ThirdPartyPageFrame';
export { WebPageFrame } from './WebPageFrame';
