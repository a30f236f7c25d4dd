import { metalOf } from './metalOf';
import './vipTag.css';

interface VipTagProps {
  /** Null if the VIP level is unknown or not loaded yet. */
  readonly level: number | null;
}

/** Label such as "VIP 3", on a silver, bronze or gold background. */
export const VipTag = ({ level }: VipTagProps) => (
  <span data-metal={metalOf(level)} className="vip-tag">
    VIP {level ?? '--'}
  </span>
);
