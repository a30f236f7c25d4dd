import { Camera } from 'lucide-react';
import { useEffect, useState } from 'react';
import { Icon } from '@/ui-kit/Icon';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';

interface PhotoSlotProps {
  readonly label: string;
  /**
   * Photo that was just uploaded. Displayed from the device: a download would leave a copy in a
   * cache.
   */
  readonly photo: File | undefined;
  /**
   * Short-lived URL of the photo that the exchange already has. The exchange forbids caching it.
   */
  readonly address?: string | undefined;
  readonly onClick: () => void;
}

/** Button to add a photo of an identity document. Shows the current photo. */
export function PhotoSlot({ label, photo, address, onClick }: PhotoSlotProps) {
  const own = useAddressOf(photo);
  const source = own ?? address;
  const [failed, setFailed] = useState<string>();
  const shown = source && source !== failed ? source : null;
  return (
    <PressableSurface
      onClick={onClick}
      aria-label={label}
      className="relative flex h-52 w-full flex-col items-center justify-center gap-4 overflow-clip rounded-xl border border-dashed border-line-strong bg-surface px-4"
    >
      {shown && (
        <img
          src={shown}
          alt=""
          referrerPolicy="no-referrer"
          onError={() => setFailed(shown)}
          className="absolute inset-0 size-full object-contain"
        />
      )}
      <span className="relative rounded-lg bg-fill-strong p-2.5">
        <Icon icon={Camera} size={28} />
      </span>
      {!shown && <span className="text-12 text-secondary">{label}</span>}
    </PressableSurface>
  );
}

function useAddressOf(photo: File | undefined): string | null {
  const [address, setAddress] = useState<string | null>(null);
  useEffect(() => {
    if (!photo) return;
    const made = URL.createObjectURL(photo);
    setAddress(made);
    return () => URL.revokeObjectURL(made);
  }, [photo]);
  return address;
}
