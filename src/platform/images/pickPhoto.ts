function open(source: 'album' | 'camera'): Promise<File | null> {
  const input = document.createElement('input');
  input.type = 'file';
  input.accept = 'image/*';
  if (source === 'camera') input.setAttribute('capture', 'environment');
  return new Promise((resolve) => {
    input.onchange = () => resolve(input.files?.[0] ?? null);
    input.oncancel = () => resolve(null);
    input.click();
  });
}

/**
 * Lets the user choose one picture; null when none was chosen.
 * The system's own chooser opens, in a shell too, so that the app needs no right to see the album.
 */
export const pickPhoto = () => open('album');

/** The phone's own camera; where there is none, the chooser. */
export const takePhoto = () => open('camera');
