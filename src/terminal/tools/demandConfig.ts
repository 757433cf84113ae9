/*
 * Holds the form values of the demand self-test as text and turns them into a start request. Blank
 * or unusable entries are replaced by defaults at that point, so the form can hold unfinished
 * input while the operator types.
 */
import { settings } from '../../settings';
import type { DemandStartRequest } from './demandTest';
import { DEFAULT_DRIVER_MODEL } from './driver';
import { DEMAND_TEST_PERSONAS } from './personas';

/** The settings as typed. They are never stored, because of the key. */
export interface DemandSelfTestConfig {
  personaId: string;
  apiKey: string;
  endpoint: string;
  model: string;
  maxTurns: string;
}

const TURNS = 8;
const PAUSE = 2000;

export const FIRST_CONFIG: DemandSelfTestConfig = {
  personaId: DEMAND_TEST_PERSONAS[0].id,
  apiKey: '',
  endpoint: settings.driverEndpoint,
  model: DEFAULT_DRIVER_MODEL,
  maxTurns: String(TURNS),
};

/**
 * An id that matches no persona falls back to the first one, so a request has a persona in any
 * case.
 */
export const personaOf = ({ personaId }: DemandSelfTestConfig) =>
  DEMAND_TEST_PERSONAS.find(({ id }) => id === personaId) ?? DEMAND_TEST_PERSONAS[0];

/**
 * An empty, zero or non-numeric maxTurns gives 8, because 0 and NaN are both falsy. A negative one
 * such as -3 is raised to 1, and 2.5 stays 2.5.
 */
export const requestOf = (config: DemandSelfTestConfig): DemandStartRequest => ({
  persona: personaOf(config),
  llmApiKey: config.apiKey.trim(),
  llmModel: config.model.trim() || DEFAULT_DRIVER_MODEL,
  llmEndpoint: config.endpoint.trim() || settings.driverEndpoint,
  maxTurns: Math.max(1, Number(config.maxTurns) || TURNS),
  replyDelayMs: PAUSE,
});
