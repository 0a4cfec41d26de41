/*
 * Passes a customer's profile on to two services that get different details. In each report the
 * analytics service comes first and gets an age range instead of the birthday, then the marketing
 * cloud gets the contact fields as they are. Both parts read birthday and gender through the same
 * two helpers, which turn a missing value into an empty string.
 */
import { inject } from '@angular/core';
import { Analytics } from '@platform/analytics';
import { MarketingCloud } from '@platform/marketing-cloud';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import dayjs from 'dayjs';
import { dayOfBirth } from '@services/foundation/values';
import type { Person } from '../records/person';

/** Returns the age in years for a date in the format DD/MM/YYYY, or NaN for an invalid date. */
function getAge(birthday: string): number {
  const [day, month, year] = birthday.split('/').map(Number);
  // `Date` counts months from 0. `diff` returns completed years, so the age goes up on the
  // birthday itself.
  return dayjs().diff(dayjs(new Date(year, month - 1, day)), 'year');
}

/**
 * Upper bounds are exclusive: 24 gives '18-24', and 25 gives '25-34'. NaN fails all the
 * comparisons and would end as '65+', so the caller checks the date first.
 */
export function getAgeRange(age: number): string {
  if (age < 18) return 'under_18';
  if (age < 25) return '18-24';
  if (age < 35) return '25-34';
  if (age < 45) return '35-44';
  if (age < 55) return '45-54';
  if (age < 65) return '55-64';
  return '65+';
}

/** Sends age range and gender to the analytics service, and contact data to the marketing cloud. */
export function injectAudience() {
  const analytics = inject(Analytics);
  const marketing = inject(MarketingCloud);
  const globalVars = inject(GlobalVarsProvider);

  const birthdayOf = (person: Person): string => {
    // `dayjs(undefined)` would be the current time, but `dayjs(null)` is invalid, so a missing
    // birthday ends as ''.
    const date = dayjs(dayOfBirth(person) || null);
    return date.isValid() ? date.format('DD/MM/YYYY') : '';
  };
  const genderOf = ({ gender }: Person): string => (gender && gender !== 'Unspecified' ? gender : '');

  function sendAttrGTM(person: Person): void {
    analytics.setUserProperty('app_version', globalVars.versionApp);
    const gender = genderOf(person);
    if (gender) analytics.setUserProperty('gender', gender.toLowerCase());
    const birthday = birthdayOf(person);
    if (birthday) analytics.setUserProperty('age', getAgeRange(getAge(birthday)));
  }

  function sendAttrSalesForceMC(person: Person): void {
    marketing.setContactKey(person.email1 ?? '');
    const attributes = {
      'Email Address': person.email1,
      FirstName: person.firstName,
      LastName: person.lastName,
      ZipCode: person.zipCode,
      Gender: genderOf(person),
      City: person.city,
      State: person.state,
      Phone: person.phone1,
      Birthdate: birthdayOf(person),
    };
    // Missing values are sent as '', while analytics properties without a value are skipped.
    for (const [name, value] of Object.entries(attributes)) marketing.setAttribute(name, value ?? '');
  }

  return {
    report(person: Person): void {
      sendAttrGTM(person);
      sendAttrSalesForceMC(person);
    },
  };
}
