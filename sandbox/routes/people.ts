/*
 * Logs customers in, registers them and changes or deletes their accounts. Log-in, guest access
 * and registration all end in `signedIn`, which sends the identity together with its session
 * cookie. Customer records live in the world's `people`, and both registration and the change of
 * personal data write the form into a record through `fill`. Both first check that no other
 * account uses the same log-in name.
 */
import type { FastifyInstance, FastifyReply } from 'fastify';
import type { Person, UserIdentity } from '../../src/services/api/records/person.ts';
import type { Customer } from '../data/customers.ts';
import { Refusal } from '../refusal.ts';
import { callerOf, world } from '../world.ts';

/**
 * A person's fields plus those that exist only in forms. The index signature lets any further
 * field through, and `fill` decides which of them are stored.
 */
type PersonForm = Partial<Person> & {
  logonPassword?: string;
  logonPasswordVerify?: string;
  x_userProfileField1?: string;
  [field: string]: unknown;
};

/** Fields of the forms that aren't copied to the person record. */
const NOT_KEPT = ['logonPassword', 'logonPasswordVerify', 'challengeQuestion', 'challengeAnswer', 'userId'];

/** Log-in, registration and personal data. */
export function people(server: FastifyInstance): void {
  const base = '/wcs/resources/store/:store';
  // The cookie carries the identity's `personalizationID`, and the same identity is the body of
  // the 201 answer.
  const signedIn = (reply: FastifyReply, identity: UserIdentity) =>
    reply.header('Set-Cookie', `JSESSIONID=${identity.personalizationID}; Path=/; HttpOnly`).code(201).send(identity);

  server.post<{ Body: { logonId: string; logonPassword: string } }>(`${base}/loginidentity`, async ({ body }, reply) =>
    signedIn(reply, world().people.logIn(body)),
  );
  server.post(`${base}/guestidentity`, async (_request, reply) =>
    signedIn(reply, world().people.open(world().people.newUserId())),
  );

  server.get(`${base}/person/@self`, async (request): Promise<Person> => {
    const userId = callerOf(request);
    // A caller without a customer record, such as a guest, gets just the user id.
    return world().people.find(userId)?.person ?? { userId };
  });
  server.post<{ Body: PersonForm }>(`${base}/person`, async ({ body }, reply) => {
    const { people } = world();
    // Trimmed before the check, so a name made only of spaces counts as missing, and the search
    // for an existing account uses the trimmed name.
    const logonId = `${body.logonId ?? ''}`.trim();
    if (!logonId || !body.logonPassword) throw new Refusal('_ERR_MISSING_CMD_PARAMETER', 'Faltan datos');
    if (people.findByLogonId(logonId)) {
      throw new Refusal('_ERR_LOGONID_ALREDY_EXIST', 'Ya existe una cuenta con ese correo');
    }
    const userId = people.newUserId();
    const customer: Customer = {
      person: { userId, logonId, nickName: userId, addressId: `9${userId}`, gender: 'Unspecified' },
      password: '',
      contacts: [],
    };
    // Replaces the empty password above, as the form's password was checked to be present. The
    // record joins the list only after it has been filled.
    fill(customer, body);
    people.customers.push(customer);
    return signedIn(reply, people.open(userId));
  });
  server.put<{ Body: PersonForm; Querystring: { action?: string } }>(`${base}/person/@self`, async (request) => {
    const { people } = world();
    // Handled before `callerOf`, because a customer who forgot the password can't be logged in.
    // The account is found by the log-in name in the form.
    if (request.query.action === 'resetPassword') {
      const known = people.findByLogonId(request.body.logonId);
      if (!known) throw new Refusal('_ERR_LOGONID_NOT_EXIST', 'No hay una cuenta con ese correo');
      // No e-mail is sent here. The customer can log in again with the old password.
      known.trouble = undefined;
      return { userId: known.person.userId };
    }
    const customer = people.find(callerOf(request));
    if (!customer) throw new Refusal('_ERR_USER_AUTHORITY', 'Inicia sesión para cambiar tus datos', 401);
    const other = people.findByLogonId(request.body.logonId);
    // Finding the customer's own record is fine: the form may send the log-in name unchanged.
    if (other && other !== customer) {
      throw new Refusal('_ERR_LOGONID_ALREDY_EXIST', 'Ya existe una cuenta con ese correo');
    }
    fill(customer, request.body);
    return { userId: customer.person.userId };
  });
  server.post(`${base}/bajaCuenta/eliminarCuentaUsuario`, async (request) => {
    const { people } = world();
    const customer = people.find(callerOf(request));
    if (!customer) return { response: { STATUS: 'ERROR' } };
    // Removes only the customer record. This route doesn't touch the customer's carts or orders.
    people.customers.splice(people.customers.indexOf(customer), 1);
    return { response: { STATUS: 'SUCCESS' } };
  });
}

/**
 * Writes a form into a customer's record in place. Fields that the form leaves out keep their
 * value, so the same function serves a new account and a partial change.
 */
function fill(customer: Customer, form: PersonForm): void {
  const { person } = customer;
  // `userId` is among the fields left out, so a form can't give the record another id. The
  // password is kept on the customer, not on the person, so it doesn't go out with the personal
  // data.
  Object.assign(person, Object.fromEntries(Object.entries(form).filter(([field]) => !NOT_KEPT.includes(field))));
  if (form.logonPassword) customer.password = form.logonPassword;
  // Compared with undefined so that an empty value is stored too, whereas an empty password in the
  // line above leaves the old one.
  if (form.x_userProfileField1 !== undefined) {
    // Only the first attribute gets the new value. Its other fields and the attributes after it
    // stay, and a person without attributes gets a first one.
    const [first = {}, ...others] = person.attributes ?? [];
    person.attributes = [{ ...first, pProfileAttrValue: `${form.x_userProfileField1}` }, ...others];
  }
}
