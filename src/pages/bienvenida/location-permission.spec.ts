import { TestBed } from '@angular/core/testing';
import { AlertController } from '@services/foundation/overlays';
import { Device } from '@platform/device';
import { Permissions } from '@platform/permissions';
import type { PermissionStatus } from '@platform/phone';
import { LocationTrackerProvider } from '@services/engagement/location-tracker';
import { SalesforceMcProvider } from '@services/engagement/salesforce-mc';
import { LogProvider } from '@services/foundation/log';
import { TranslateProvider } from '@services/foundation/translate';
import { EMPTY, of } from 'rxjs';
import { LocationPermission } from './location-permission';

/**
 * Creates the service on a phone whose user gives these `answers` to the permission requests, and the last one to all
 * later requests. The user accepts the first `accepts` alerts and cancels the others.
 */
function ask(os: 'ios' | 'android', osVersion: string, answers: PermissionStatus[], accepts = 0) {
  const story: string[] = [];
  const next = () => (answers.length > 1 ? answers.shift()! : answers[0]);
  const request = (mode: string) => (story.push(`ask ${mode}`), next());
  TestBed.configureTestingModule({
    providers: [
      LocationPermission,
      { provide: LogProvider, useValue: { warn: () => undefined } },
      { provide: TranslateProvider, useValue: { instant: (key: string) => key } },
      { provide: Device, useValue: { isIos: os === 'ios', isAndroid: os === 'android', osVersion } },
      {
        provide: LocationTrackerProvider,
        useValue: { requestLocationAuthorization: (mode: string) => of(request(mode)) },
      },
      { provide: SalesforceMcProvider, useValue: { startWatchingLocation: () => (story.push('watch'), EMPTY) } },
      {
        provide: Permissions,
        useValue: {
          location: async () => next(),
          requestLocation: async (mode: string) => request(mode),
          openSettings: (page: string) => story.push(`settings ${page}`),
        },
      },
      {
        provide: AlertController,
        useValue: {
          create: async ({ message, buttons }: { message: string; buttons: { handler?: () => void }[] }) => ({
            present: async () => {
              story.push(message.replace('mensaje-alerta-permisos-ubicacion-background', 'explain'));
              if (accepts-- > 0) buttons[0].handler?.();
            },
            onDidDismiss: async () => ({}),
          }),
        },
      },
    ],
  });
  const permission = TestBed.inject(LocationPermission);
  permission.done.subscribe(() => story.push('go on'));
  return { permission, story };
}

const settled = () => new Promise((resolve) => setTimeout(resolve, 20));

it.each([
  ['Android 9: "while in use" is enough', 'android', '9', ['GRANTED_WHEN_IN_USE'], 0, 'ask when_in_use, watch, go on'],
  ['Android 9: refused', 'android', '9', ['DENIED'], 0, 'ask when_in_use, settings location'],
  [
    'Android 14: "while in use" first, then "always"',
    'android',
    '14',
    ['GRANTED_WHEN_IN_USE', 'GRANTED'],
    1,
    'ask when_in_use, explain, ask always, watch, go on',
  ],
  [
    'Android 14: refused three times',
    'android',
    '14',
    ['DENIED'],
    9,
    'ask when_in_use, explain, ask always, explain, ask always, explain, ask always, settings location',
  ],
  ['iOS 12: asks for "always"', 'ios', '12.4', ['GRANTED'], 0, 'ask always, watch, go on'],
  [
    'iOS 17: "while in use" first, then "always"',
    'ios',
    '17.2',
    ['GRANTED_WHEN_IN_USE', 'GRANTED'],
    1,
    'ask when_in_use, explain-always, ask always, watch, go on',
  ],
  ['iOS 17: denied permanently', 'ios', '17.2', ['DENIED_ALWAYS'], 1, 'ask when_in_use, explain-ios, settings app'],
] as const)('%s', async (_title, os, version, answers, accepts, expected) => {
  const { permission, story } = ask(os, version, [...answers], accepts);
  await permission.activarTracking();
  await settled();
  expect(story.join(', ')).toBe(expected);
});

it('checks the permission once when the user comes back from the settings', async () => {
  const { permission, story } = ask('android', '9', ['DENIED', 'GRANTED']);
  await permission.platformResume();
  await permission.activarTracking();
  await permission.platformResume();
  await permission.platformResume();
  expect(story.join(', ')).toBe('ask when_in_use, settings location, watch, go on');
});
