import type { PersonContact } from '../../src/services/api/records/address.ts';
import type { Person } from '../../src/services/api/records/person.ts';

type LogOnTrouble = 'expired' | 'blocked' | 'wait';

export interface Customer {
  person: Person & { logonId: string };
  password: string;
  trouble?: LogOnTrouble;
  contacts: PersonContact[];
}

function customer(
  userId: string,
  firstName: string,
  lastName: string,
  secondSurname: string,
  more: Partial<Customer> & { fields?: Partial<Person> } = {},
): Customer {
  const { fields, ...rest } = more;
  const logonId = `${firstName.toLowerCase().normalize('NFD').replace(/\W/g, '')}@quenforta.example`;
  return {
    person: {
      userId,
      logonId,
      firstName,
      lastName,
      attributes: [{ contactInfoAttrKey: 'addressField1', contactInfoAttrValue: secondSurname }],
      email1: logonId,
      phone1: `55${userId.slice(-3)}40${userId.slice(-3)}`,
      gender: 'Unspecified',
      country: 'México',
      fax1: '',
      fax2: '',
      // The name of the address. Until a customer enters one, the server uses the user id.
      nickName: userId,
      addressId: `9${userId}`,
      ...fields,
    },
    password: 'Muestra1',
    contacts: [],
    ...rest,
  };
}

/** The sample customers. The README says what each of them is good for. */
export const customers: Customer[] = [
  customer('1001', 'Ana', 'Ríos', 'Luna', {
    fields: {
      // `pProfileAttrValue` is her shoe size.
      attributes: [{ contactInfoAttrKey: 'addressField1', contactInfoAttrValue: 'Luna', pProfileAttrValue: '25.5' }],
      gender: 'Female',
      dateOfBirth: '1991-04-18',
      nickName: 'Mi casa',
      addressType: 'ShippingAndBilling',
      primary: 'true',
      addressLine: ['Orizaba|118|4', 'Roma Norte', ''],
      zipCode: '06700',
      city: 'Cuauhtémoc',
      state: 'Ciudad de México',
    },
    contacts: [
      {
        nickName: 'Casa de mamá',
        firstName: 'Teresa',
        lastName: 'Luna',
        attributes: [{ key: 'addressField1', value: 'Paz' }],
        addressType: 'Shipping',
        addressLine: ['Hidalgo|25|', 'Centro', ''],
        zipCode: '44100',
        city: 'Guadalajara',
        state: 'Jalisco',
        country: 'México',
        phone1: '3310204050',
        email1: 'ana@quenforta.example',
        addressId: '91001001',
        primary: 'false',
      },
    ],
  }),
  customer('1002', 'Beto', 'Campos', 'Vega'),
  customer('1003', 'Carla', 'Mora', 'Solís', { fields: { gender: 'Female', dateOfBirth: '1985-11-02' } }),
  customer('1004', 'Diego', 'Paredes', 'Cruz', {
    fields: { gender: 'Male', dateOfBirth: '1979-07-30', fax1: '48210', fax2: '6003110000004821' },
  }),
  customer('1005', 'Elena', 'Duarte', 'Ibarra', { trouble: 'expired' }),
  customer('1006', 'Fabián', 'Lozano', 'Rey', { trouble: 'blocked' }),
  customer('1007', 'Gina', 'Tovar', 'Pineda', { trouble: 'wait' }),
  customer('1008', 'Hugo', 'Salas', 'Nieto'),
];
