export { type InvitationOverview, invitationOverviewQuery } from './overview';
