export { CampaignSlot } from '../campaign/CampaignSlot';
export { DeferredHomeContent } from './DeferredHomeContent';
