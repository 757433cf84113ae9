import type { ComposeBody, ComposeOption } from '../../src/store/records/home';
import { content, formNamed } from '../content';
import { hasAllProjects } from '../projects/projectPage';
import { type Call, orNotFound, type Routes } from '../route';
import { picture } from '../show';
import { allowed, limitTexts } from '../uses';

interface OptionContent {
  title: string;
  /** The kind of page that the app opens. Options without it open a form. */
  type?: string;
  form?: string;
  alert?: string;
  /** The text above the form. */
  instruction?: string;
  /** Name of a picture that contains the title. */
  picture?: string;
}

/** The type of need that each form creates. */
const NEEDS: Record<string, string> = {
  need_hiring: 'hiring',
  need_seeking: 'seeking',
  asset: 'asset',
  trade: 'trade',
  service: 'service',
};

/** Returns an option of the publish menu. From `type` the app knows where to send the form's answers. */
function option(call: Call, { type = '', form, picture: name, ...words }: OptionContent): ComposeOption {
  const option = { ...words, ...(name && { image: { uri: picture(call, 'compose', name) } }) };
  if (!form) {
    const pickers = type === 'recruit_create_form' && { options: content.service.options.recruit };
    return { ...option, type, ...pickers };
  }
  const need = NEEDS[form];
  return {
    ...option,
    type: !need ? 'moment' : need === 'trade' || need === 'service' ? need : 'asset',
    asset_type: need,
    form: formNamed(form),
  };
}

/** Returns the limit that the member has reached and that closes this option, if any. */
function limitReached(
  { world, me }: Call,
  { type, form = '' }: OptionContent,
): 'projects' | 'needs' | undefined {
  if (!me) return undefined;
  if (type === 'idea_create_form') return hasAllProjects(world, me) ? 'projects' : undefined;
  return NEEDS[form] && !allowed(world, me, 'needs') ? 'needs' : undefined;
}

/** Instead of the options that a limit closes, the menu has one that explains the limit. */
function forms(call: Call): ComposeBody {
  const families: Record<string, { title: string; options: OptionContent[] }> = content.service.compose;
  const family = String(call.query.type);
  const { title, options } = orNotFound(
    Object.hasOwn(families, family) ? families[family] : undefined,
    '表单',
  );
  const offers = options.map((one) => ({ one, limit: limitReached(call, one) }));
  const reached = new Set(offers.flatMap(({ limit }) => limit ?? []));
  const reminders = [...reached].map((what): ComposeOption => {
    const { limit, way } = limitTexts(call.member(), what);
    return { type: 'vip_remind', title: limit, description: way };
  });
  const open = offers.flatMap(({ one, limit }) => (limit ? [] : option(call, one)));
  return { title, forms: [...reminders, ...open] };
}

export const composeRoutes: Routes = { 'GET /users/forms': forms };
