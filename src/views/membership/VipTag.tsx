import { metalOf } from './metalOf';
import './vipTag.css';

interface VipTagProps {
  /** Null while it isn't known. */
  readonly number: number | null;
}

/** "VIP 3" on the metal of the level. */
export const VipTag = ({ number }: VipTagProps) => (
  <span data-metal={metalOf(number)} className="vip-tag">
    VIP {number ?? '--'}
  </span>
);
