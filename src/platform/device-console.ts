/*
 * Puts an object on window whose methods set the signals of the pretend phone or emit on its
 * subjects, so that the classes that read them react as if the phone had changed. A test can
 * prepare a state this way and then see in calls() what the app asked for.
 */
import { type PermissionName, type PermissionStatus, phone } from './phone';

/** `window.device` controls the pretend phone, by hand or from the browser tests. */
const device = {
  push: (data: Record<string, unknown>, options: { opened?: boolean } = {}) =>
    phone.pushes.next({ data, opened: options.opened ?? false }),
  openLink: (url: string) => phone.links.next(url),
  scan: (text: string) => phone.scans.next(text),
  setPermission: (name: PermissionName, status: PermissionStatus) =>
    phone.permissions.update((all) => ({ ...all, [name]: status })),
  setBiometrics: (kind: 'face' | 'finger' | null) => phone.biometrics.set(kind),
  choose: (words: string) => phone.choose(words),
  setPosition: (lat: number, lng: number) => phone.position.set({ lat, lng }),
  // Replaces both settings: without afterMs the delay goes back to 400 ms.
  setCardGateway: (answer: (typeof phone.cardGateway)['answer'], afterMs = 400) =>
    (phone.cardGateway = { answer, afterMs }),
  setOnline: (on: boolean) => phone.online.set(on),
  // An open sheet uses up the back press; the document gets the event when there is none.
  back: () => phone.closeSheet() || document.dispatchEvent(new Event('backbutton')),
  pause: () => phone.pause.next(),
  resume: () => phone.resume.next(),
  calls: () => phone.calls(),
};

declare global {
  interface Window {
    device?: typeof device;
  }
}

window.device = device;
