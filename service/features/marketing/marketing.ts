/*
 * Joins five handler groups into one table by endpoint name; a later group would win a clash.
 */
import { marketingDashboard } from './dashboard'
import { farmers } from './farmers'
import { territoryProfiles } from './territoryProfiles'
import { crops, villages } from './villages'

export const marketing = { ...crops, ...villages, ...farmers, ...territoryProfiles, ...marketingDashboard }
