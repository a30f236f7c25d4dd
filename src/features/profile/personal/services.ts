import {
  BadgeCheck,
  Gift,
  Info,
  MessageSquare,
  Settings,
  ShieldCheck,
  Ticket,
  UserPlus,
} from 'lucide-react';
import { activityPageUrl, push } from '@/navigation';
import type { Service } from './tiles';

export const accountServices: readonly Service[] = [
  { icon: BadgeCheck, label: 'mine_personalKyc', open: () => push('/kycHome') },
  { icon: ShieldCheck, label: 'mine_personalSecurity', open: () => push('/securityHome') },
  { icon: Settings, label: 'mine_settings', open: () => push('/settings') },
  {
    icon: MessageSquare,
    label: 'mine_personalFeedbackSuggestion',
    open: () => push('/personalFeedback'),
  },
  { icon: Info, label: 'mine_personalAboutUs', open: () => push('/personalAbout') },
];

/** Used if the exchange offers the user no shortcuts, or if they can't be loaded. */
export const fallbackServices: readonly Service[] = [
  { icon: Ticket, label: 'mine_personalCardCenter', open: () => push('/userCarCenter') },
  {
    icon: Gift,
    label: 'mine_personalBenefitCenter',
    open: () => push('/goWebView', { url: activityPageUrl('benefits') }),
  },
  { icon: UserPlus, label: 'mine_inviteFriendsTitle', open: () => push('/inviteHome') },
  ...accountServices,
];
