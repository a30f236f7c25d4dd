export interface CampaignLinkParams {
  readonly id: string;
  readonly inviteUserId: string;
}

export const isCampaignLink = (text: string) => text.toLowerCase().includes('/dorn-vale?');

/** The link may have lost its host: only what it asks for counts. Empty texts for what is missing. */
export function readCampaignLink(text: string): CampaignLinkParams {
  const base = 'https://campaign.invalid/';
  const query = URL.canParse(text, base) ? new URL(text, base).searchParams : null;
  return { id: query?.get('id') ?? '', inviteUserId: query?.get('inviteUserId') ?? '' };
}
