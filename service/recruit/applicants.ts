import { randomBytes } from 'node:crypto';
import type { FormAnswer, FormField } from '../../src/store/records/form';
import type { ApplicantListBody } from '../../src/store/records/idea';
import { type Call, orNotFound, paged, type Routes } from '../route';
import { ago, picture, summary } from '../show';
import type { Member, World } from '../world';

/** A member who has sent the form of a listing or an investor group. */
export interface Applicant {
  member: Member;
  answers: string[];
  at: Date;
}

export const applicant = (call: Call): Applicant => ({
  member: call.member(),
  answers: [],
  at: call.world.now(),
});

export const texts = (form: FormAnswer[] = []) => form.map(({ answer }) => String(answer));

interface Table {
  title: string;
  form: FormField[];
  applicants: Applicant[];
}

/** Exported tables, each with an address that can't be guessed. */
const sharedTables = (_world: World) => new Map<string, Table>();

function share(world: World, table: Table): string {
  const shared = world.table(sharedTables);
  const earlier = [...shared].find(([, { applicants }]) => applicants === table.applicants)?.[0];
  const key = earlier ?? randomBytes(12).toString('hex');
  shared.set(key, table);
  return key;
}

/** Returns the applicants as the owner of the listing or group sees them. */
export function applicantList(call: Call, table: Table): ApplicantListBody {
  const vip = call.member().vip;
  const rows = table.applicants.map(({ member, answers, at }) => ({
    ...summary(call, member),
    id: member.id,
    number: member.number,
    answers,
    phone: member.phone,
    wechat: member.contacts.wechat?.level === 'to_self' ? undefined : member.contacts.wechat?.value,
    created_at: ago(call.world, at),
  }));
  return {
    ...paged(rows, call.query),
    questions: table.form.map(({ title }) => title),
    exported_file: {
      title: `${table.title} · 报名表`,
      icon: picture(call, 'shortcuts', 'users-three'),
      url: vip ? call.url(`/applicants/${share(call.world, table)}.csv`) : '',
      description: '全部报名人和他们的回答',
      alert: vip ? undefined : { title: '开通会员后可以导出', description: '会员可以把全部报名导出成表格。' },
    },
  };
}

/** Spreadsheets run a text that begins like a formula. An apostrophe before it prevents that. */
const cell = (text: string) => `"${text.replace(/^(?=[=+\-@\t\r])/, "'").replaceAll('"', '""')}"`;

export const applicantRoutes: Routes = {
  'GET /applicants/:key.csv': (call) => {
    const table = orNotFound(call.world.table(sharedTables).get(call.params.key ?? ''), '表格');
    call.header('content-type', 'text/csv; charset=utf-8');
    const rows = [
      ['姓名', '电话', ...table.form.map(({ title }) => title)],
      ...table.applicants.map(({ member, answers }) => [member.name, member.phone, ...answers]),
    ];
    // The byte order mark tells spreadsheets that the text is UTF-8.
    return `\uFEFF${rows.map((row) => row.map(cell).join(',')).join('\r\n')}`;
  },
};
