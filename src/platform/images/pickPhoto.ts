function open(source: 'album' | 'camera'): Promise<File | null> {
  const input = document.createElement('input');
  input.type = 'file';
  input.accept = 'image/*';
  input.hidden = true;
  if (source === 'camera') input.setAttribute('capture', 'environment');
  return new Promise((resolve) => {
    const answer = () => {
      input.remove();
      resolve(input.files?.[0] ?? null);
    };
    input.onchange = answer;
    input.oncancel = answer;
    input.click();
    // Safari forgets an input that stands nowhere, and the photo with it. Only now: a sheet would take the
    // click for one beside it.
    document.body.append(input);
  });
}

/**
 * Lets the user choose one picture; null when none was chosen.
 * The system's own chooser opens, in a shell too, so that the app needs no right to see the album.
 */
export const pickPhoto = () => open('album');

/** The phone's own camera; where there is none, the chooser. */
export const takePhoto = () => open('camera');
