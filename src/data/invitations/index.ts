export { type InvitationOverview, invitationOverview } from './overview';
