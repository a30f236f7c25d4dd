export { CampaignSlot } from '../campaign/CampaignSlot';
export { HomeRest } from './HomeRest';
